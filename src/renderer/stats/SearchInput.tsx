interface SearchInputProps {
  label: string;
  placeholder?: string;
  value: string;
  onChange: (text: string) => void;
}

export function SearchInput({ label, placeholder = label, value, onChange }: SearchInputProps) {
  return (
    <input
      type="search"
      className="input"
      placeholder={placeholder}
      aria-label={label}
      value={value}
      onChange={(event) => onChange(event.target.value)}
      // What is ticked in the list below waits for its button.
      onKeyDown={(event) => event.key === 'Enter' && event.preventDefault()}
    />
  );
}
