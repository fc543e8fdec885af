/** What no list of blocks and sheets shows: the screen while somebody writes, and when something goes wrong. */
import type * as Hooks from '@veltrane/hooks';
import {
	allowFault,
	answering,
	block,
	bundled,
	drag,
	field,
	fields,
	fill,
	find,
	findAll,
	group,
	hold,
	host,
	open,
	paragraphs,
	postOf,
	press,
	reportUpload,
	reveal,
	tap,
	tapInto,
	type,
	views,
	wait,
} from '@veltrane/phone';
import { everything } from './everything';
import type { Look } from './tours';

const TEXT = 'The harbour lay quiet while the boats came home, one after the other.';
const [UPLOADING, FAILED, PAUSED] = [1, 3, 11];

/**
 * The numbers let a step find its paragraph by pattern. The lengths vary from one to three
 * sentences: number 3 has three, number 4 has one again.
 */
const longPost = () =>
	postOf(
		block('heading', '<h2 class="vt-block-heading">In the evening</h2>'),
		paragraphs(...Array.from({ length: 30 }, (_, at) => `${at + 1}. ${TEXT.repeat(1 + (at % 3))}`)),
	);

/**
 * The negative ids must agree in the class, the block's attributes and the later reportUpload
 * calls. Id -2 shows the file 2.jpg.
 */
const uploads = () =>
	[-1, -2, -3].map((id) => {
		const picture = `<img src="file:///${-id}.jpg" alt="" class="vt-image-${id}"/>`;
		return block('image', `<figure class="vt-block-image">${picture}</figure>`, { id });
	});

async function write(look: Look): Promise<void> {
	await open(longPost(), everything);
	await look('a long post');
	// Passes the look as a callback, so that it happens during the drag and not after the block
	// has been dropped.
	await drag(field(/^2\. /).view, 350, () => look('dragging a block'));
	const { view } = fields().at(-1)!;
	await reveal(view);
	await tapInto(/^6\. /);
	await look('writing in the middle');
	await press('Enter');
	await type('/');
	await wait(500);
	await look('a slash');
	// Removes the slash, so that the mention starts in an empty paragraph again.
	await press('Backspace');
	await type('@');
	await wait(500);
	await look('a mention');
	await tapInto(/^30\. /);
	for (let line = 0; line < 5; line++) {
		await press('Enter');
		await type('On');
	}
	await wait(500);
	await look('writing at the end');
}

async function addBlock(look: Look): Promise<void> {
	const pattern = {
		id: 7,
		title: { raw: 'Opening hours' },
		content: { raw: paragraphs('8 to 17') },
	};
	// The answers are set before the editor opens, so that they are ready whenever it asks.
	host.answer({
		fetchRequest: async () => [pattern],
		requestBlockTypeImpressions: answering({ 'core/heading': 3 }),
	});
	await open('', { ...everything, initialTitle: '' });
	await look('an empty post');
	await open(paragraphs('One', 'Two'), everything);
	await tapInto('Two');
	// Holding the button, unlike a tap, offers the places where a block can go.
	await hold(views(find('Add block')).at(-1)!);
	await look('where to add a block');
	await tap('Add Block Before');
	await look('the blocks');
	// The tab has the same name as its list.
	await tap(findAll('Synced patterns').find(({ frame }) => frame.height < 60)!);
	await look('the patterns');
	await fill(find('Search blocks'), 'nowhere');
	await wait(500);
	await look('no block found');
}

async function changeBlock(look: Look): Promise<void> {
	await open(group(paragraphs('One', 'Two')), {
		...everything,
		initialTitle: 'A title that needs more than one line on a phone',
	});
	await tapInto('Two');
	await look('a block in a container');
	// Moves the selection from the paragraph to its group, so the menus that follow are about the
	// group.
	await tap('Navigate Up');
	await look('the container');
	await tap('Open Block Actions Menu');
	await look('what to do with a block');
	await tap('Transform block…');
	await look('what to make of a block');
}

async function upload(look: Look): Promise<void> {
	await open(postOf(...uploads()), everything);
	// Pairs the states with the ids from uploads: positions 0, 1 and 2 give -1, -2 and -3, so the
	// third picture is the paused one.
	for (const [at, state] of [UPLOADING, FAILED, PAUSED].entries()) reportUpload(-1 - at, state);
	await wait(500);
	await look('uploads on their way, failed and paused');
}

async function tellTheUser(look: Look): Promise<void> {
	host.answer({ requestConnectionStatus: answering(false) });
	await open(longPost(), everything);
	await look('offline');
	// Restores the connection before the next post opens, so that the offline state doesn't appear
	// beside the notice.
	host.answer({ requestConnectionStatus: answering(true) });
	await open(longPost(), everything);
	host.send('showNotice', { message: 'The post was saved on this phone' });
	await wait(500);
	await look('a notice');
	host.send('toggleHTMLMode');
	await wait(900);
	await look('HTML mode');
	// Returns to the blocks before the help opens, so that the help is not shown over the HTML.
	host.send('toggleHTMLMode');
	await wait(900);
	host.send('showEditorHelp');
	await wait(900);
	await look('the help');
	await tap('What is a block?');
	await look('a page of the help');
}

/** Shows each moment once. The last one is the editor's end. */
export async function tourMoments(look: Look): Promise<void> {
	// Runs the parts one after the other, because they share one editor and one host.
	for (const show of [write, addBlock, changeBlock, upload, tellTheUser]) await show(look);
	await open('', everything);
	const { addFilter, removeFilter } = bundled<typeof Hooks>('packages/hooks/src/index.ts');
	// Adding and removing need the same hook name and namespace, because removeFilter finds the
	// callback by these two.
	const filter = ['blockEditor.__unstableCanInsertBlockType', 'test/fault'] as const;
	allowFault(/A plug-in's fault/);
	// Added only after the editor has opened, so that the fault comes when the tap below makes the
	// editor ask which blocks can be inserted.
	addFilter(...filter, () => {
		throw new Error("A plug-in's fault");
	});
	await tap('Add block');
	await look('an unexpected error');
	// Takes the throwing callback out again, or it would go on failing in whatever uses the same
	// hooks next.
	removeFilter(...filter);
}
