import {
  askConfirm,
  askName,
  askUpdateLocation,
  Button,
  Dialog,
  DialogFoot,
  Field,
  HoverCard,
  type MenuItem,
  useMenu,
} from '@renderer/kit';
import { useState } from 'react';
import { Section } from './Section';

const MENU: MenuItem[] = [
  { label: 'Open sheet' },
  {
    label: 'Acts',
    items: [
      { label: 'The first toll', checked: true },
      { label: 'Low water', checked: false },
      { label: 'More', items: [{ label: 'The ninth toll' }] },
    ],
  },
  { label: 'Mark resolved', disabled: true, hint: 'Its storyline is still running' },
  'separator',
  { label: 'Move to History', danger: true },
];

/** What opens over a screen, to be tried by hand. */
export function LayerSamples() {
  const { button, menu } = useMenu('Card', () => MENU);
  const [answer, setAnswer] = useState('');
  const [isWriting, setWriting] = useState(false);
  return (
    <Section name="Over the screen">
      <div className="btn-row">
        <Button {...button}>Menu ▾</Button>
        {menu}
        <Button
          onClick={async () => {
            const text = 'Are you sure you want to delete One-shots?';
            const isSure = await askConfirm('Delete this campaign?', text, 'Confirm delete', true);
            setAnswer(isSure ? 'Deleted' : 'Kept');
          }}
        >
          Ask
        </Button>
        <Button
          onClick={async () => {
            const { update } = await askUpdateLocation('Mother Oriel Thax is now in Vessary.');
            setAnswer(update ? 'In Vessary' : 'Where she was');
          }}
        >
          Ask for the place
        </Button>
        <Button
          onClick={() =>
            askName({
              title: 'New folder',
              label: 'Folder name',
              value: '',
              onDone: async (name) => {
                setAnswer(name);
                return name;
              },
            })
          }
        >
          Name
        </Button>
        <Button onClick={() => setWriting(true)}>Dialog</Button>
        <HoverCard card={() => 'Keeper of Gullhallow Light; knows the ninth bell by name.'}>
          <Button look="link">Mother Oriel Thax</Button>
        </HoverCard>
        <output>{answer}</output>
      </div>
      {isWriting && <LetterDialog onClose={() => setWriting(false)} />}
    </Section>
  );
}

function LetterDialog({ onClose }: { onClose: () => void }) {
  const [isBusy, setBusy] = useState(false);
  const [isLeaving, setLeaving] = useState(false);
  return (
    <Dialog open title="Letter" onClose={onClose} busy={isBusy}>
      <Field id="letter" label="What it says">
        <textarea id="letter" className="area" rows={4} />
      </Field>
      <DialogFoot
        left={
          <Button look="danger" onClick={() => setLeaving(true)}>
            Throw away
          </Button>
        }
      >
        <Button onClick={onClose}>Cancel</Button>
        <Button look="main" onClick={() => setBusy(!isBusy)}>
          {isBusy ? 'Stop' : 'Write it'}
        </Button>
      </DialogFoot>
      <Dialog open={isLeaving} title="Throw it away?" onClose={() => setLeaving(false)}>
        <DialogFoot>
          <Button autoFocus onClick={() => setLeaving(false)}>
            Keep it
          </Button>
          <Button look="danger" onClick={onClose}>
            Throw away
          </Button>
        </DialogFoot>
      </Dialog>
    </Dialog>
  );
}
