import { deskKind } from '../deskKind';
import { PartyWindow } from './PartyWindow';

export const kind = deskKind({ title: 'The Party', Body: PartyWindow });
