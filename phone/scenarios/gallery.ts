/** Takes a picture of every block, every sheet and the moments between them, for `npm run pictures`. */
import { picture, scenario } from '@veltrane/phone';
import { tourMoments } from './moments';
import { tourBlocks, tourMenu, tourSheets } from './tours';

scenario('moments', () => tourMoments(picture));
scenario('blocks', () => tourBlocks(picture));
scenario('new blocks', () => tourMenu(picture));
scenario('sheets', () => tourSheets(picture));
