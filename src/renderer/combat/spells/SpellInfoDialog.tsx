import { Button, Dialog, DialogFoot } from '@renderer/kit';
import { MagicLink } from '@renderer/reference/MagicLink';
import { RulesPage } from '@renderer/reference/RulesPage';
import { useSpellTips } from '@renderer/reference/SpellAdvice';
import { HigherLevel } from '@renderer/reference/SpellBody';
import { TipAsides } from '@renderer/reference/TipAsides';
import { type SrdSpell, THE_RULES } from '@shared/rulebooks/srd';
import { castingTime } from '@shared/stats/attacks';

interface SpellInfoDialogProps {
  name: string;
  /** What the sheet of whoever has it says. */
  text: string;
  spell: SrdSpell | undefined;
  /** Also true of a spell that only another book has. A spider's Web is none. */
  isSpell?: boolean;
  onClose: () => void;
}

export function SpellInfoDialog({
  name,
  text,
  spell,
  isSpell = !!spell,
  onClose,
}: SpellInfoDialogProps) {
  const advice = useSpellTips(isSpell);
  const tips = isSpell ? advice && (advice.get(name) ?? []) : [];
  return (
    <Dialog title={name} kind="spell-info" open wide onClose={onClose}>
      {text && (
        <section>
          <h3 className="section">On the sheet</h3>
          <div className="rules-page">
            <RulesPage text={text} self={name} />
          </div>
        </section>
      )}
      {spell && (
        <section>
          <h3 className="section">{spell.source ?? THE_RULES}</h3>
          <p className="muted">{facts(spell)}</p>
          <div className="rules-page">
            <RulesPage text={spell.desc} self={name} />
            {spell.higher && <HigherLevel spell={spell} />}
          </div>
          <MagicLink name={name} onGo={onClose} />
        </section>
      )}
      <TipAsides tips={tips ?? []} />
      {!text && !spell && tips?.length === 0 && <p>No description found.</p>}
      <DialogFoot>
        <Button autoFocus onClick={onClose}>
          Close
        </Button>
      </DialogFoot>
    </Dialog>
  );
}

function facts(spell: SrdSpell): string {
  const { level, school, time, range, duration, concentration, ritual, classes } = spell;
  return [
    level > 0 ? `Level ${level} ${school}` : `${school} cantrip`,
    `Casting time: ${castingTime(time)}`,
    `Range: ${range}`,
    `Duration: ${concentration ? 'Concentration, ' : ''}${duration}`,
    ritual && 'Ritual',
    classes.length > 0 && `Classes: ${classes.join(', ')}`,
  ]
    .filter(Boolean)
    .join(' · ');
}
