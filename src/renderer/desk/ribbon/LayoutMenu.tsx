import { askName, Button, type MenuItem, useMenu } from '@renderer/kit';
import { say } from '@renderer/store/useWindow';
import { DEFAULT_LAYOUT_NAME, withLayout } from '../arrangement/deskState';
import { type DeskStore, useDesk, useDeskStore } from '../surface/useDesk';
import { ToolGroup } from './ToolGroup';

/** Arrangements of the windows, kept under names. */
export function LayoutMenu() {
  const desk = useDeskStore();
  const layout = useDesk((s) => s.state.layout);
  const { button, menu } = useMenu('Layouts', () => layoutMenu(desk));
  const save = () => {
    saveLayout(desk, layout);
    say(`Saved the layout ${layout}`);
  };
  return (
    <ToolGroup name="Layout">
      <Button look="bar" title="Switch or delete a layout" {...button}>
        <span className="layout-name">{layout}</span> ▾
      </Button>
      {menu}
      <Button look="bar" title={`Keep the windows as they are now under ${layout}`} onClick={save}>
        Save
      </Button>
      <Button look="bar" onClick={() => askLayoutName(desk)}>
        Save as…
      </Button>
      <Button
        look="bar"
        title="Restores the layout as last saved (My table: the first layout)"
        onClick={() => pickLayout(desk, layout)}
      >
        Reset
      </Button>
    </ToolGroup>
  );
}

function layoutMenu(desk: DeskStore): MenuItem[] {
  const { state, change } = desk.getState();
  const saved = [...state.layouts.keys()].filter((name) => name !== DEFAULT_LAYOUT_NAME);
  const remove = (name: string) => {
    const layouts = new Map(state.layouts);
    layouts.delete(name);
    change({ layouts, layout: state.layout === name ? DEFAULT_LAYOUT_NAME : state.layout });
  };
  return [
    ...[DEFAULT_LAYOUT_NAME, ...saved].map((name) => ({
      label: name,
      checked: name === state.layout,
      onClick: () => pickLayout(desk, name),
    })),
    'separator',
    {
      label: 'Delete a layout',
      hidden: saved.length === 0,
      items: saved.map((name) => ({ label: name, onClick: () => remove(name) })),
    },
  ];
}

function pickLayout(desk: DeskStore, name: string): void {
  const { state, change } = desk.getState();
  const picked = withLayout(state, name);
  if (picked) change(picked);
}

function saveLayout(desk: DeskStore, name: string): void {
  const { state, change } = desk.getState();
  change({ layout: name, layouts: new Map(state.layouts).set(name, structuredClone(state.wins)) });
}

function askLayoutName(desk: DeskStore): void {
  askName({
    title: 'Save this layout as',
    label: 'Layout name',
    value: '',
    onDone: async (name) => {
      saveLayout(desk, name);
      return name;
    },
  });
}
