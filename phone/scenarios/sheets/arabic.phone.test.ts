import { readSheets } from './visit-sheets';

readSheets('ar');
