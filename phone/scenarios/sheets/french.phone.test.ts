import { readSheets } from './visit-sheets';

readSheets('fr');
