import { isIOS } from '@veltrane/phone';
import { readSheets } from './legible-sheets';

readSheets('de');
// Android has icons where iOS has words.
if (isIOS) readSheets('ru');
