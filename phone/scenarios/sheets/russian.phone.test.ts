import { readSheets } from './visit-sheets';

readSheets('ru');
