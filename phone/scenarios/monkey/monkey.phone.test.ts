/**
 * Random sessions of taps, keys, pastes and host events. Their posts together contain every registered block.
 * `SEEDS=17`, `SEEDS=28,68` or `SEEDS=100-199` plays other sessions than the usual ones.
 */
import type { Block } from '@veltrane/blocks';
import { createRandom, type Random } from '@veltrane/blocks/testing/random';
import {
	bundled,
	clipboard,
	device,
	expect,
	fault,
	handOver,
	hasFaults,
	host,
	isIOS,
	now,
	offeredActions,
	open,
	scenario,
	setup,
	tap,
	wait,
} from '@veltrane/phone';
import { everything } from '../everything';
import { blocks, firstPost } from './first-post';
import { answerPickers, finishUploads, hostSteps, toggleMode } from './host-steps';
import { AT_REST, MOST_LAG, pickManners, type Session, type Step } from './session';
import { expectShown } from './texts';
import { isShownAsHtml, userSteps } from './user-steps';

device.pixelsPerPoint = 0;
// Only hosts with an old-style bridge may use strings as the ids of files, as `newFile` does.
device.hasOldStyleBridge = true;

const STEPS = 40;
const MOST_UNDO_STEPS = 10 * STEPS;
/**
 * The share of steps after which the session waits and checks the post. After the other steps, the next one
 * begins while events are still on their way.
 */
const CHECKED = 0.5;

const props = {
	initialHtmlModeEnabled: false,
	...everything,
};

const clientIds = (): string[] =>
	bundled<{ select(store: string): { getClientIdsWithDescendants(): string[] } }>(
		'platform/data/src/index.ts',
	)
		.select('core/block-editor')
		.getClientIdsWithDescendants();

function pickStep(random: Random): Step {
	const steps = [...userSteps(), ...hostSteps];
	let rest = random() * steps.reduce((sum, [weight]) => sum + weight, 0);
	return steps.find(([weight]) => (rest -= weight) < 0)![1];
}

const invalidOf = (tree: readonly Block[]): string[] =>
	tree.flatMap(({ name, isValid, innerBlocks }) => (isValid ? invalidOf(innerBlocks) : [name]));

/** Returns the post as the host receives it, after checking that it is valid and holds what the screen shows. */
async function soundPost({ uploads }: Session) {
	await wait(AT_REST);
	const { html, title } = await handOver();
	const saved = blocks().parse(html);
	expectShown(title, saved);
	const invalid = invalidOf(saved);
	if (invalid.length > 0) fault(`Not valid: ${invalid.join(', ')} in\n${html}`);
	if (uploads.length === 0 && /"(file|content|blob):/.test(html))
		fault(`Not on the site, in\n${html}`);
	for (const [report] of host.requests('logException')) fault(`Reported: ${report.message}`);
	return { html, title };
}

/**
 * Presses the host's undo or redo button until it is disabled, or at most `most` times. Returns the number of
 * presses.
 */
async function travel(
	session: Session,
	way: 'Undo' | 'Redo',
	most = MOST_UNDO_STEPS,
): Promise<number> {
	let times = 0;
	let shown = JSON.stringify(await soundPost(session));
	for (; times < most && host.requests(`toggle${way}Button`).at(-1)?.[0] === false; times++) {
		host.send(`on${way}Pressed`);
		const next = JSON.stringify(await soundPost(session));
		if (next === shown) fault(`Press ${times + 1} of ${way} changed nothing in\n${next}`);
		shown = next;
	}
	await wait(1500);
	return times;
}

async function expectPost(session: Session, expected: object, when: string): Promise<void> {
	const post = await soundPost(session);
	if (JSON.stringify(post) !== JSON.stringify(expected)) fault(`Another post ${when}`);
	expect(post, when).toEqual(expected);
}

async function play(seed: number, session: Session): Promise<void> {
	const { random, manners, note } = session;
	const usual = (['tellsFocusTwice', 'knowsFewTags'] as const).filter(() => manners.chance(0.5));
	device.manners = pickManners(seed, usual);
	note('manners', device.manners);
	const lag = createRandom(seed);
	device.lag = () => lag.below(MOST_LAG);
	await open('', props);
	const first = { html: firstPost(seed, random), title: 'Title' };
	// The clipboard and the timing of frames are reset, so that a session doesn't depend on earlier ones.
	await wait(16 - (now() % 16));
	clipboard.text = random.pick(['', 'https://copied.example']);
	answerPickers(session);
	note('open', first.html);
	await open(first.html, props);

	for (let steps = 0; steps < STEPS && !hasFaults(); steps++) {
		await pickStep(random)(session);
		if (random.chance(CHECKED)) await soundPost(session);
	}
	if (hasFaults()) return;

	// Leaves HTML mode first, because the host's undo and redo buttons only work on blocks.
	await wait(AT_REST);
	if (isShownAsHtml()) await toggleMode(session);
	await finishUploads(session);
	const last = await soundPost(session);
	const undone = await travel(session, 'Undo');
	note('undo', undone);
	await expectPost(session, first, 'after undoing everything');
	note('redo', await travel(session, 'Redo', undone));
	await expectPost(session, last, 'after redoing everything');
}

/** Four consecutive seeds, shared by the two platforms, cover every registered block type. */
const USUAL_SEEDS = isIOS ? [0, 1] : [2, 3];

for (const seed of setup.parameters.seeds ?? USUAL_SEEDS) {
	scenario(`loses nothing in the session of seed ${seed}`, async () => {
		const steps: string[] = [];
		const note = (what: string, detail?: unknown) =>
			void steps.push(`${what} ${JSON.stringify(detail) ?? ''}`);
		try {
			const [random, manners] = [createRandom(seed), createRandom(seed)];
			await play(seed, { random, manners, note, uploads: [], files: 0, clientIds });
			if (offeredActions().length > 0) await tap('Cancel');
		} catch (error) {
			fault(`The session stopped: ${error instanceof Error ? error.stack : String(error)}`);
		}
		if (hasFaults()) fault(`SEEDS=${seed} plays this again:\n${steps.join('\n')}`);
	});
}
