import { type Block, type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import { firstNamed, fromOneFile } from '../media/playable';
import { transformationCategory } from '../registration/transformation-category';

function fromElement(video: HtmlElement): Block {
	const flag = (name: string) => video.hasAttribute(name) || undefined;
	const text = (name: string) => video.getAttribute(name) || undefined;
	return createBlock('core/video', {
		autoplay: flag('autoplay'),
		controls: video.hasAttribute('controls'),
		loop: flag('loop'),
		muted: flag('muted'),
		playsInline: flag('playsinline'),
		poster: text('poster'),
		preload: text('preload'),
		src: text('src'),
	});
}

export const transforms: BlockTransforms = {
	from: [
		fromOneFile('video'),
		{
			type: 'shortcode',
			tag: 'video',
			attributes: {
				src: firstNamed('src', 'mp4', 'm4v', 'webm', 'ogv', 'flv'),
				poster: firstNamed('poster'),
				loop: firstNamed('loop'),
				autoplay: firstNamed('autoplay'),
				preload: firstNamed('preload'),
			},
		},
		{
			type: 'raw',
			isMatch: (node: HtmlElement) =>
				node.nodeName === 'P' &&
				node.children.length === 1 &&
				node.firstChild?.nodeName === 'VIDEO',
			transform: (node: HtmlElement) => fromElement(node.firstElementChild!),
		},
	],
	supportedMobileTransforms: transformationCategory('core/video'),
};
