import type * as Blocks from '@veltrane/blocks';
import { bundled, open, picture, scenario } from '@veltrane/phone';

const blocks = () => bundled<typeof Blocks>('packages/blocks/src/index.ts');

scenario('takes a picture of a radial gradient', async () => {
	await open('');
	const { createBlock, serialize } = blocks();
	const gradient = 'radial-gradient(#fff 0%,#000 100%)';
	const button = createBlock('core/button', { text: 'Go', style: { color: { gradient } } });
	await open(serialize([createBlock('core/buttons', {}, [button])]));
	picture('a button');
});

scenario('takes a picture of a deeply nested post', async () => {
	await open('');
	const { createBlock, serialize } = blocks();
	let nest = createBlock('core/paragraph', { content: 'One' });
	for (let depth = 0; depth < 12; depth++) nest = createBlock('core/group', {}, [nest]);
	await open(serialize([nest]));
	picture('a nest');
});
