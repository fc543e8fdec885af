import {
	type Block,
	type BlockTransforms,
	createBlock,
	readSavedAttribute,
} from '@veltrane/blocks';
import { type HtmlElement, isEmpty } from '@veltrane/html';
import { firstNamed, fromOneFile } from '../media/playable';

const readTrack = (track: HtmlElement) =>
	Object.fromEntries(
		track.attributes.map(({ name }) => [
			name === 'srclang' ? 'srcLang' : name,
			readSavedAttribute(track, name),
		]),
	);

function fromElement(video: HtmlElement): Block {
	const flag = (name: string) => video.hasAttribute(name) || undefined;
	const text = (name: string, element = video) => readSavedAttribute(element, name) || undefined;
	const source = video.querySelector('source');
	return createBlock('core/video', {
		autoplay: flag('autoplay'),
		controls: video.hasAttribute('controls'),
		loop: flag('loop'),
		muted: flag('muted'),
		playsInline: flag('playsinline'),
		poster: text('poster'),
		preload: text('preload'),
		src: text('src') ?? (source ? text('src', source) : undefined),
		tracks: video.querySelectorAll('track').map(readTrack),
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
				node.firstChild?.nodeName === 'VIDEO' &&
				// A paragraph with other content isn't converted, because a video block would lose that
				// content.
				node.childNodes.every((child) => child === node.firstChild || isEmpty(child)) &&
				// A video block has only one file.
				node.querySelectorAll('source').length < 2,
			transform: (node: HtmlElement) => fromElement(node.firstElementChild!),
		},
	],
};
