import { PlainTextField, type TextFieldProps } from '../fields/PlainTextField';
import { LinkingTextField } from './LinkingTextField';

/** The text field of cards and panels. All of a text can be read, and a longer one links its names. */
export function InlineField(props: TextFieldProps & { label: string }) {
  const { multiline, mono, required, ...linking } = props;
  return multiline && !mono && !required ? (
    <LinkingTextField {...linking} />
  ) : (
    <PlainTextField wraps={!multiline && !mono && !required} {...props} />
  );
}
