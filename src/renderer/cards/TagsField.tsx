import { PlainTextField } from '@renderer/kit';
import { say } from '@renderer/store/useWindow';
import { tagProblem, tagsIn } from '@shared/cards/tags';

interface TagsFieldProps {
  id: string;
  tags: readonly string[];
  onCommit: (tags: string[]) => Promise<unknown>;
  className?: string;
}

/** A card's tags, as one text. */
export function TagsField({ id, tags, onCommit, className }: TagsFieldProps) {
  const commit = async (text: string) => {
    const typed = tagsIn(text);
    const problem = tagProblem(typed);
    if (!problem) return onCommit(typed);
    say(problem, true); // and the text stays, to be shortened
  };
  return (
    <PlainTextField
      id={id}
      label="Tags"
      className={className}
      hint="Separate tags with commas."
      placeholder="None yet"
      value={tags.join(', ')}
      onCommit={commit}
    />
  );
}
