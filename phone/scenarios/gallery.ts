/** Takes a picture of every block and every sheet, for `npm run pictures`. */
import { picture, scenario } from '@veltrane/phone';
import { tourBlocks, tourMenu, tourSheets } from './tours';

scenario('blocks', () => tourBlocks(picture));
scenario('new blocks', () => tourMenu(picture));
scenario('sheets', () => tourSheets(picture));
