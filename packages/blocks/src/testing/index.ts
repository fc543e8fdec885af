export { createPost, type PostOptions } from './create-post';
export { damage, damageDelimiters } from './damage';
export { processorTime } from './processor-time';
export { chooseSeeds, createRandom, type Random } from './random';
export { registerTestBlocks, unregisterAllBlocks } from './register-test-blocks';
export { getEveryVersion } from './every-version';
