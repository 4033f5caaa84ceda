import { Count, Flag, gmText, programValue, Text } from '@shared/store/cardAttribute';
import { z } from 'zod';

export const combatAttributes = {
  /** A scene that is an encounter. */
  encounter: programValue(Flag),
  /** How hard it is meant to be. */
  target: programValue(Text),
  /** The characters who don't take part. */
  pcs_out: programValue(z.array(z.string())),
  /** The creatures that are met in their lair. */
  in_lair: programValue(z.array(z.string())),
  /** What the game master reads aloud. */
  scene: gmText('Scene', { long: true }),
  battle_map_id: programValue(Text),
  /** Its plan, drawn in characters. */
  sketch: programValue(z.looseObject({})),
  /** The part of a picture that its battle map is drawn after. */
  follow: programValue(z.looseObject({})),
  /** Who is there, what lies about, what can be found out and won. */
  story: programValue(z.looseObject({})),
  /** Where its pictures lie. */
  folder: programValue(Text),

  /** A creature that was changed for one encounter: that card's id, the card it comes from, and its name. */
  adjusted_for: programValue(Text),
  adjusted_from: programValue(Text),
  adjusted_from_name: programValue(Text),
  count: programValue(Count),
  /** Made up by the program, not by the game master. */
  generated: programValue(Flag),
  /** By action: the heading under which a fight shows it. */
  action_groups: programValue(z.record(z.string(), z.unknown())),
};
