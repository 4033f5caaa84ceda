import type { ReactNode } from 'react';

/** What a button does to the selected words, or to their lines. */
export type EditingCommand = [command: string, value?: string];

interface EditingBarProps {
  /** The elements that headings and plain lines are in this text. */
  heading: string;
  line: string;
  onPick: (...command: EditingCommand) => void;
}

interface Tool {
  label: ReactNode;
  name: string;
  command: EditingCommand;
}

/** The buttons over an editable text. They leave the caret where it is. */
export function EditingBar({ heading, line, onPick }: EditingBarProps) {
  const groups: Tool[][] = [
    [
      { label: <b>B</b>, name: 'Bold (Ctrl+B)', command: ['bold'] },
      { label: <i>I</i>, name: 'Italic (Ctrl+I)', command: ['italic'] },
      { label: <u>U</u>, name: 'Underline (Ctrl+U)', command: ['underline'] },
    ],
    [
      { label: 'H', name: 'Heading', command: ['formatBlock', heading] },
      { label: '¶', name: 'Plain line', command: ['formatBlock', line] },
      { label: '• List', name: 'List', command: ['insertUnorderedList'] },
      { label: '1. List', name: 'Numbered list', command: ['insertOrderedList'] },
    ],
    [{ label: 'Clear', name: 'Clear bold, italic and underline', command: ['removeFormat'] }],
  ];
  return (
    <div className="bar-text" role="toolbar" aria-label="Text">
      {groups.map((tools, at) => (
        <span key={tools[0]!.name} className={at > 0 ? 'after-sep' : undefined}>
          {tools.map(({ label, name, command }) => (
            <button
              key={name}
              type="button"
              title={name}
              aria-label={name}
              onMouseDown={(event) => event.preventDefault()}
              onClick={() => onPick(...command)}
            >
              {label}
            </button>
          ))}
        </span>
      ))}
    </div>
  );
}
