import type { Channel } from '@shared/basics/contract';
import { FILE_PATH } from '@shared/basics/filePath';
import { z } from 'zod';

/** What stands in a schema, as far as it is needed to make values that fit. */
interface Form {
  $ref?: string;
  anyOf?: Form[];
  oneOf?: Form[];
  allOf?: Form[];
  const?: unknown;
  enum?: unknown[];
  type?: string;
  format?: string;
  pattern?: string;
  minLength?: number;
  minimum?: number;
  exclusiveMinimum?: number;
  minItems?: number;
  items?: Form;
  prefixItems?: Form[];
  properties?: Record<string, Form>;
  propertyNames?: Form;
  additionalProperties?: Form | false;
}

/** An input with a given text in one of its places. */
export interface InputWithText {
  input: unknown;
  /** That place is declared as the path of a file on this computer. */
  isFilePath: boolean;
}

/** What requests are about. */
interface Own {
  id: string;
  file: string;
}

/**
 * The inputs of a request that have this text in them, each in another place where it fits. So a test
 * reaches whatever requests take without a list of them.
 */
export function inputsWith(text: string, { input }: Channel, own: Own): InputWithText[] {
  const form = z.toJSONSchema(input, { io: 'input', unrepresentable: 'any' }) as Form;
  return placesIn(form, text, own);
}

function placesIn(form: Form, text: string, own: Own): InputWithText[] {
  const within = (inner: Form | undefined, put: (value: unknown) => unknown) =>
    inner ? placesIn(inner, text, own).map((place) => ({ ...place, input: put(place.input) })) : [];
  const options = form.anyOf ?? form.oneOf;
  if (options) return options.flatMap((option) => placesIn(option, text, own));
  if (form.type === 'array') {
    const others = (fitting(form, own) as unknown[]).slice(1);
    return within(form.items, (value) => [value, ...others]);
  }
  if (form.type === 'object') {
    const whole = fitting(form, own) as object;
    const { properties = {}, propertyNames, additionalProperties: values } = form;
    return [
      ...Object.entries(properties).flatMap(([name, inner]) =>
        within(inner, (value) => ({ ...whole, [name]: value })),
      ),
      ...(values
        ? within(propertyNames, (name) => ({ [String(name)]: fitting(values, own) }))
        : []),
      ...(values ? within(values, (value) => ({ any: value })) : []),
    ];
  }
  const isFilePath = form.format === FILE_PATH;
  const isFree = form.type === 'string' && !form.enum && form.const === undefined;
  const fits = !form.pattern || new RegExp(form.pattern).test(text);
  return isFree && fits && (isFilePath || !form.format) ? [{ input: text, isFilePath }] : [];
}

const TEXTS = [
  'any text at all',
  '#a1b2c3',
  '0a1b2c3d',
  'desk-map',
  '2026-01-31',
  'cv-asset://campaign/a',
];

function fitting(form: Form, own: Own): unknown {
  const [option] = form.anyOf ?? form.oneOf ?? form.allOf ?? [];
  if (option) return fitting(option, own);
  if (form.const !== undefined) return form.const;
  if (form.enum) return form.enum[0];
  switch (form.type) {
    case 'string': {
      if (form.format === 'uuid') return own.id;
      if (form.format === FILE_PATH) return own.file;
      const pattern = new RegExp(form.pattern ?? '');
      return TEXTS.find((text) => pattern.test(text)) ?? '';
    }
    case 'integer':
    case 'number':
      return form.minimum ?? (form.exclusiveMinimum ?? 0) + 1;
    case 'boolean':
      return true;
    case 'array': {
      if (form.prefixItems) return form.prefixItems.map((item) => fitting(item, own));
      return Array.from({ length: form.minItems ?? 0 }, () => fitting(form.items!, own));
    }
    case 'object':
      return Object.fromEntries(
        Object.entries(form.properties ?? {}).map(([name, inner]) => [name, fitting(inner, own)]),
      );
    default:
      return null;
  }
}
