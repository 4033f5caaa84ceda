import { deskKind } from '../deskKind';
import { HourWindow } from './HourWindow';

export const kind = deskKind({ title: 'Hour', Body: HourWindow });
