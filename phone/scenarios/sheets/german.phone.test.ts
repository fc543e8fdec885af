import { readSheets } from './visit-sheets';

readSheets('de');
