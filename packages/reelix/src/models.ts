// The package without its views, for reading and writing posts that contain hosted videos.
import { metadata } from './block/metadata';

export * from './address/files';
export * from './address/guid';
export * from './address/player-url';
export { registerReelixVideoBlock } from './block';
export * from './constants';
export { extendVideoBlock } from './core-video';
/** @public */
export { isReelixBlockBasedOnAttributes } from './core-video';
export * from './embed';
export * from './service/connection';
/** @public */
export { mapObjectKeysToCamel, snakeToCamel } from './service/fields';
export * from './service/library';
export * from './service/requests';

export const { attributes, description, name, title } = metadata;
