import { Button, Select, useMenu } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act } from '@renderer/store/useWindow';
import {
  type PromptFields,
  type PromptTemplate,
  TEMPLATE_FIELDS,
  type TemplateUse,
} from '@shared/pictures/promptFields';
import { useState } from 'react';

interface PromptTemplatesProps {
  use: TemplateUse;
  fields: PromptFields;
  onChoose: (fields: PromptTemplate['fields']) => void;
}

/** Looks that were kept under a name: one is taken over, or the one that is there is kept. */
export function PromptTemplates({ use, fields, onChoose }: PromptTemplatesProps) {
  const templates = useAnswer('promptTemplates:list', { use }) ?? [];
  const [name, setName] = useState('');
  const [asks, setAsks] = useState<'save' | 'rename' | null>(null);
  const chosen = templates.find((template) => template.name === name);

  const keep = async (next: string) => {
    const kept = Object.fromEntries(TEMPLATE_FIELDS.map((field) => [field, fields[field]]));
    const done =
      asks === 'rename'
        ? await act('promptTemplates:rename', { name, next, use })
        : await act('promptTemplates:save', { name: next, use, fields: kept });
    if (done === undefined) return;
    setName(next);
    setAsks(null);
  };
  const { button, menu } = useMenu('Template', () => [
    {
      label: 'Save as template…',
      hint: 'Keeps Style to Other details, not the description',
      onClick: () => setAsks('save'),
    },
    { label: 'Rename…', hidden: !chosen, onClick: () => setAsks('rename') },
    {
      label: 'Remove',
      hint: 'Undo brings it back',
      danger: true,
      hidden: !chosen,
      onClick: () => void act('promptTemplates:remove', { name, use }),
    },
  ]);
  if (asks) return <NameForm first={name} onKeep={keep} onCancel={() => setAsks(null)} />;
  return (
    <div className="prompt-templates">
      <Select
        id="prompt-template"
        label="Template"
        value={chosen ? name : ''}
        options={[
          { value: '', label: templates.length ? 'Choose a template…' : 'No templates yet' },
          ...templates.map(({ name }) => ({ value: name, label: name })),
        ]}
        onChange={(picked) => {
          setName(picked);
          const template = templates.find(({ name }) => name === picked);
          if (template) onChoose(template.fields);
        }}
      />
      <Button {...button}>Keep…</Button>
      {menu}
    </div>
  );
}

interface NameFormProps {
  first: string;
  onKeep: (name: string) => Promise<void>;
  onCancel: () => void;
}

function NameForm({ first, onKeep, onCancel }: NameFormProps) {
  const [text, setText] = useState(first);
  const name = text.trim();
  return (
    <form
      className="prompt-templates"
      data-nothing-lost
      onSubmit={(event) => {
        event.preventDefault();
        if (name) void onKeep(name);
      }}
    >
      <input
        className="input"
        autoFocus
        aria-label="Template name"
        placeholder="Template name"
        title="The same name replaces that template."
        maxLength={80}
        value={text}
        onChange={({ target }) => setText(target.value)}
      />
      <Button submit disabled={!name}>
        Save
      </Button>
      <Button onClick={onCancel}>Cancel</Button>
    </form>
  );
}
