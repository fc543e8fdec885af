/** What no list of blocks and sheets shows: the screen while somebody writes, and when something goes wrong. */
import type * as Hooks from '@veltrane/hooks';
import {
	allowFault,
	answering,
	block,
	bundled,
	field,
	fields,
	gestureAround,
	host,
	middleOf,
	open,
	paragraphs,
	postOf,
	press,
	reportUpload,
	reveal,
	tap,
	tapInto,
	type,
	wait,
} from '@veltrane/phone';
import { everything } from './everything';
import type { Look } from './tours';

const TEXT = 'The harbour lay quiet while the boats came home, one after the other.';
const [UPLOADING, FAILED, PAUSED] = [1, 3, 11];

const longPost = () =>
	postOf(
		block('heading', '<h2 class="vt-block-heading">In the evening</h2>'),
		paragraphs(...Array.from({ length: 30 }, (_, at) => `${at + 1}. ${TEXT.repeat(1 + (at % 3))}`)),
	);

const uploads = () =>
	[-1, -2, -3].map((id) => {
		const picture = `<img src="file:///${-id}.jpg" alt="" class="vt-image-${id}"/>`;
		return block('image', `<figure class="vt-block-image">${picture}</figure>`, { id });
	});

async function write(look: Look): Promise<void> {
	await open(longPost(), everything);
	await look('a long post');
	const { view } = fields().at(-1)!;
	await reveal(view);
	await tapInto(/^6\. /);
	await look('writing in the middle');
	await press('Enter');
	await type('/');
	await wait(500);
	await look('a slash');
	await press('Backspace');
	await type('@');
	await wait(500);
	await look('a mention');
}

async function dragBlock(look: Look): Promise<void> {
	await open(longPost(), everything);
	const { view } = field(/^2\. /);
	const [longPress, pan] = [gestureAround(view, 'LongPress'), gestureAround(view, 'Pan')];
	const from = middleOf(view);
	const to = { ...from, y: from.y + 150 };
	for (const [gesture, state, finger] of [
		[pan, 'began', from],
		[longPress, 'began', from],
		[longPress, 'active', from],
		[pan, 'active', from],
		[pan, 'active', to],
	] as const) {
		gesture(state, finger);
		await wait(300);
	}
	await look('dragging a block');
	longPress('ended', to);
	pan('ended', to);
	await wait(900);
}

async function upload(look: Look): Promise<void> {
	await open(postOf(...uploads()), everything);
	for (const [at, state] of [UPLOADING, FAILED, PAUSED].entries()) reportUpload(-1 - at, state);
	await wait(500);
	await look('uploads on their way, failed and paused');
}

async function tellTheUser(look: Look): Promise<void> {
	host.answer({ requestConnectionStatus: answering(false) });
	await open(longPost(), everything);
	await look('offline');
	host.answer({ requestConnectionStatus: answering(true) });
	await open(longPost(), everything);
	host.send('showNotice', { message: 'The post was saved on this phone' });
	await wait(500);
	await look('a notice');
	host.send('toggleHTMLMode');
	await wait(900);
	await look('HTML mode');
	host.send('toggleHTMLMode');
	await wait(900);
}

/** Shows each moment once. The last one is the editor's end. */
export async function tourMoments(look: Look): Promise<void> {
	for (const show of [write, dragBlock, upload, tellTheUser]) await show(look);
	const { addFilter, removeFilter } = bundled<typeof Hooks>('packages/hooks/src/index.ts');
	const filter = ['blockEditor.__unstableCanInsertBlockType', 'test/fault'] as const;
	allowFault(/A plug-in's fault/);
	addFilter(...filter, () => {
		throw new Error("A plug-in's fault");
	});
	await tap('Add block');
	await look('an unexpected error');
	removeFilter(...filter);
}
