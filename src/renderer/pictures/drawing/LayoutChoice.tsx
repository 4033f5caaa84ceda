import { Button, CheckBox, OpenFolderButton, Segments } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import type { Look } from './useLook';

/** Where things go in the picture: by the sketch on the sheet, or by a picture. */
export function LayoutChoice({
  look,
}: {
  look: Pick<Look, 'form' | 'set' | 'outline' | 'changeOutline'>;
}) {
  const { form, set, outline, changeOutline } = look;
  const upload = async () => {
    const picture = await act('outline:upload');
    if (picture) changeOutline({ picture, use: 'picture' });
  };
  const choose = (from: 'sketch' | 'picture' | 'none') => {
    set({ usesOutline: from !== 'none' });
    if (from === 'sketch') changeOutline({ use: 'sketch' });
    if (from === 'picture') void (outline.picture ? changeOutline({ use: 'picture' }) : upload());
  };
  const isPicture = form.usesOutline && outline.use === 'picture';
  return (
    <section>
      <div className="sec-row">
        <span className="field-label">Layout</span>
        {isPicture && (
          <Button look="link" onClick={() => void upload()}>
            Another picture…
          </Button>
        )}
      </div>
      <div className="btn-row">
        <Segments
          label="Layout from"
          value={form.usesOutline ? outline.use : 'none'}
          choices={[
            { value: 'sketch', label: 'My sketch' },
            { value: 'picture', label: 'A picture…' },
            { value: 'none', label: 'None' },
          ]}
          onChange={choose}
        />
        {form.usesOutline && outline.labels.length > 0 && (
          <CheckBox
            checked={outline.writeLabels}
            onChange={(writeLabels) => changeOutline({ writeLabels })}
          >
            Write the labels on it
          </CheckBox>
        )}
      </div>
      {isPicture && (
        <>
          <p className="hint">
            Taken for the layout and shapes only, never for the art style. Labels go in words.
          </p>
          <div className="btn-row">
            <Button
              title="Undo brings it back"
              onClick={() => changeOutline({ picture: null, use: 'sketch' })}
            >
              Remove picture
            </Button>
            <OpenFolderButton sub="outlines" />
          </div>
        </>
      )}
    </section>
  );
}
