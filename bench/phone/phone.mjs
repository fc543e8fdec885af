import { prepareOnPhone } from '@veltrane/phone/run';

const SESSIONS = 'bench/phone/sessions.ts';

/**
 * The number of rounds. The lowest reading of all rounds counts, because other work on the machine can only
 * make a reading higher.
 */
const ROUNDS = 5;

/** How often each start is measured in a round. A start is short and gives only one reading. */
const STARTS = 3;

/**
 * The number of yardstick starts that count as one reading. Together they take as long as one start of the
 * editor. A single one is so short that it could fall into a quiet moment of a busy machine, unlike a start
 * of the editor.
 */
const AS_LONG = 12;

/** @typedef {[name: string, value: number][]} Readings */

/**
 * Returns the values that a run has measured.
 *
 * @param {ReturnType<Awaited<ReturnType<typeof prepareOnPhone>>>} run
 * @returns {Promise<Readings>}
 */
async function read(run) {
	const reports = await run;
	for (const report of reports) if (report.kind === 'fault') throw new Error(report.text);
	return reports.flatMap((report) =>
		report.kind === 'measure' ? [[report.name, report.value]] : [],
	);
}

/**
 * Calls `play` several times and returns the median of each measured value.
 *
 * @param {number} times
 * @param {() => Promise<Readings>} play
 * @returns {Promise<Readings>}
 */
async function median(times, play) {
	/** @type {Map<string, number[]>} */
	const found = new Map();
	for (let run = 0; run < times; run++) {
		for (const [name, value] of await play()) found.set(name, [...(found.get(name) ?? []), value]);
	}
	return [...found].map(([name, values]) => [name, values.sort((a, b) => a - b)[times >> 1] ?? 0]);
}

/** Plays the sessions in turns, several times each, and returns the lowest reading of each measured value. */
async function measureSessions() {
	const options = /** @type {const} */ ({ platform: 'android', isTimed: true });
	const editor = await prepareOnPhone(SESSIONS, options);
	const yardstick = await prepareOnPhone(SESSIONS, {
		...options,
		entry: 'bench/phone/yardstick.tsx',
	});
	const starts = Object.entries({
		'one view': () => median(AS_LONG, () => read(yardstick({ only: 'one view' }))),
		'empty post': () => read(editor({ only: 'start' })),
		'in German': () => read(editor({ only: 'start', locale: 'de' })),
		'1,000 blocks': () => read(editor({ only: 'start', blocks: 1000 })),
	});
	const writing = Object.entries({
		'empty post': () => read(editor({ only: 'writing' })),
		'1,000 blocks': () => read(editor({ only: 'writing', blocks: 1000 })),
	});
	const sessions = [...Array.from({ length: STARTS }, () => starts).flat(), ...writing];
	/** @type {Map<string, number[]>} */
	const readings = new Map();
	for (let round = 0; round < ROUNDS; round++) {
		for (const [session, play] of sessions) {
			for (const [measured, value] of await play()) {
				const name = `${session}: ${measured}`;
				readings.set(name, [...(readings.get(name) ?? []), value]);
			}
		}
	}
	return new Map([...readings].map(([name, values]) => [name, Math.min(...values)]));
}

/**
 * The comparisons: a label, the name of the editor's value, the name of the yardstick's value, and the limit.
 *
 * @type {[string, string, string, number][]}
 */
const ROWS = [
	[
		'first screen of an empty post / an app of one view',
		'empty post: first screen',
		'one view: first screen',
		15.2,
	],
	[
		'first screen of 1,000 blocks / an app of one view',
		'1,000 blocks: first screen',
		'one view: first screen',
		31.5,
	],
	[
		'first screen in German / in English',
		'in German: first screen',
		'empty post: first screen',
		1.15,
	],
	['the first tap / drawing 50 buttons', 'empty post: first tap', 'empty post: buttons', 4],
	['the first key / the first screen', 'empty post: first key', 'empty post: first screen', 1],
	[
		'the first block menu / the first screen',
		'empty post: first menu',
		'empty post: first screen',
		1,
	],
	[
		'a key in 1,000 blocks / drawing 50 buttons',
		'1,000 blocks: key',
		'1,000 blocks: buttons',
		0.13,
	],
	['Enter / drawing 50 buttons', 'empty post: Enter', 'empty post: buttons', 2.6],
	[
		'Enter in 1,000 blocks / drawing 50 buttons',
		'1,000 blocks: Enter',
		'1,000 blocks: buttons',
		3.4,
	],
	['the block menu / drawing 50 buttons', 'empty post: menu', 'empty post: buttons', 3.9],
	[
		'the block menu in 1,000 blocks / in an empty post',
		'1,000 blocks: menu',
		'empty post: menu',
		1.3,
	],
	[
		'the first hand-over of 1,000 blocks, after a pause / their first screen',
		'1,000 blocks: hand-over',
		'1,000 blocks: first screen',
		0.15,
	],
];

/**
 * Measures what the shipped script costs on the phone's engine, as optimised byte code and without the time
 * of the native side.
 *
 * @returns {Promise<import('../index.ts').Comparison[]>}
 */
export async function benchPhone() {
	const times = await measureSessions();
	console.log('Milliseconds of script on the phone’s engine\n');
	for (const [name, time] of times) console.log(name.padEnd(40) + time.toFixed(2).padStart(10));
	console.log();
	const timeOf = (/** @type {string} */ name) => {
		const time = times.get(name);
		if (time === undefined) throw new Error(`No session has measured "${name}".`);
		return time;
	};
	return ROWS.map(([label, ours, yardstick, limit]) => ({
		label,
		ours: timeOf(ours),
		yardstick: timeOf(yardstick),
		limit,
	}));
}
