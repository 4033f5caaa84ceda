import type { IconSource } from '@renderer/kit';
import type { LogKind } from '@shared/store/sessionKinds';
import {
  CalendarDays,
  Check,
  CircleDot,
  Clock,
  Compass,
  KeyRound,
  MessageCircle,
  Moon,
  NotebookPen,
  ScrollText,
  Sparkles,
  Star,
  Swords,
} from 'lucide-react';

/** The sign before a line of the session log. */
export const LOG_KIND_ICONS: Record<LogKind, IconSource> = {
  session: CircleDot,
  time: Clock,
  travel: Compass,
  meeting: MessageCircle,
  fight: Swords,
  secret: KeyRound,
  scene: Check,
  rest: Moon,
  xp: Star,
  omen: Sparkles,
  quest: ScrollText,
  event: CalendarDays,
  note: NotebookPen,
};
