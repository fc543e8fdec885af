export { createPost, type PostOptions } from './create-post';
export { damage } from './damage';
export { createRandom, type Random } from './random';
export { registerTestBlocks, unregisterAllBlocks } from './register-test-blocks';
