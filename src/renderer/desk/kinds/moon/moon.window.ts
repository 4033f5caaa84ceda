import { deskKind } from '../deskKind';
import { MoonWindow } from './MoonWindow';

export const kind = deskKind({ title: 'Moon', Body: MoonWindow });
