import RFB from '@novnc/novnc';
import { initLogging } from 'novnc/logging';

// It would write into the console what belongs to nobody else.
initLogging('none');

export const VncClient = RFB;
