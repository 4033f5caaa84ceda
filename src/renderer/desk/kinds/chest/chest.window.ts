import { deskKind } from '../deskKind';
import { ChestWindow } from './ChestWindow';

export const kind = deskKind({ title: 'The Chest', Body: ChestWindow });
