import { Button, IconButton, type MenuItem, MenuRows } from '@renderer/kit';
import { X } from 'lucide-react';
import { useState } from 'react';
import { Section } from './Section';

export function MenuSamples() {
  const [hasPictures, setPictures] = useState(true);
  const rows: MenuItem[] = [
    { label: 'Open sheet', onClick: () => {} },
    {
      label: 'Acts',
      items: [
        { label: 'I The first toll', checked: true },
        { label: 'II Low water', checked: false },
      ],
    },
    {
      label: 'Background pictures',
      checked: hasPictures,
      onClick: () => setPictures(!hasPictures),
    },
    { label: 'Normal size', disabled: true, hint: 'The card has its normal size' },
    'separator',
    { label: 'Move to History', danger: true, onClick: () => {} },
  ];
  return (
    <div className="w-2">
      <Section name="Menu">
        <div className="ctx-menu w-states">
          <MenuRows items={rows} label="Card" onClose={() => {}} />
        </div>
      </Section>
      <Section name="Ask">
        <div className="cv-dialog w-ask">
          <header className="cv-dialog-head">
            <h2>Delete this campaign?</h2>
            <IconButton icon={X} label="Close" />
          </header>
          <div className="cv-dialog-body">
            <p>
              Are you sure you want to delete <b>One-shots</b>?
            </p>
            <div className="cv-dialog-foot">
              <span className="grow" />
              <Button className="focus">Cancel</Button>
              <Button look="danger">Confirm delete</Button>
            </div>
          </div>
        </div>
      </Section>
    </div>
  );
}
