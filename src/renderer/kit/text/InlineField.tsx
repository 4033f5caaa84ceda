import { PlainTextField, type TextFieldProps } from '../fields/PlainTextField';
import { LinkingTextField } from './LinkingTextField';

/** The text field of cards and panels. A longer text in it links the names it holds. */
export function InlineField(props: TextFieldProps & { label: string }) {
  const { multiline, mono, required, ...linking } = props;
  return multiline && !mono && !required ? (
    <LinkingTextField {...linking} />
  ) : (
    <PlainTextField {...props} />
  );
}
