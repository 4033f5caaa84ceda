import { deskKind } from '../deskKind';
import { StorylinesWindow } from './StorylinesWindow';

export const kind = deskKind({ title: 'Storylines', Body: StorylinesWindow });
