import { prepareOnPhone } from '@veltrane/phone/run';

const SESSIONS = 'bench/phone/sessions.ts';

/**
 * How often the user writes. The lowest reading counts, because other work on the machine can only make a
 * reading higher.
 */
const ROUNDS = 5;

/**
 * How often the editor starts. The engine collects garbage several times during a start, which takes up to a
 * third longer if it does so at unfavourable moments. So each start begins at another point between two
 * collections, and the median counts.
 */
const STARTS = 15;

/**
 * How many kilobytes of new objects the engine holds before its first collection. Afterwards it holds more, which
 * would make a start faster.
 */
const COLLECTED = 2592;

/** The number of yardstick starts for one start of the editor. Together they take as long. */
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
 * Plays the sessions in turns, `rounds` times each, and returns what `choose` takes from the readings of each
 * measured value. A session receives the share of the rounds that are over.
 *
 * @param {number} rounds
 * @param {(readings: number[]) => number} choose
 * @param {Record<string, (share: number) => Promise<Readings>>} sessions
 * @returns {Promise<Readings>}
 */
async function playInTurns(rounds, choose, sessions) {
	/** @type {Map<string, number[]>} */
	const readings = new Map();
	for (let round = 0; round < rounds; round++) {
		for (const [session, play] of Object.entries(sessions)) {
			for (const [measured, value] of await play(round / rounds)) {
				const name = `${session}: ${measured}`;
				readings.set(name, [...(readings.get(name) ?? []), value]);
			}
		}
	}
	return [...readings].map(([name, values]) => [name, choose(values)]);
}

const lowest = (/** @type {number[]} */ values) => Math.min(...values);

const median = (/** @type {number[]} */ values) =>
	values.sort((a, b) => a - b)[values.length >> 1] ?? 0;

/** Measures the sessions, and returns one time for each measured value. */
async function measureSessions() {
	const options = /** @type {const} */ ({ platform: 'android', isTimed: true });
	const editor = await prepareOnPhone(SESSIONS, options);
	const yardstick = await prepareOnPhone(SESSIONS, {
		...options,
		entry: 'bench/phone/yardstick.tsx',
	});
	/**
	 * @param {typeof editor} run
	 * @param {object} parameters
	 */
	const start = (run, parameters) => (/** @type {number} */ share) =>
		read(run({ garbage: share * COLLECTED, ...parameters }));
	const startView = start(yardstick, { only: 'one view' });
	const starts = await playInTurns(STARTS, median, {
		'one view': async (share) => {
			const readings = [];
			for (let run = 0; run < AS_LONG; run++) readings.push(...(await startView(share)));
			return readings;
		},
		'empty post': start(editor, { only: 'start' }),
		'in German': start(editor, { only: 'start', locale: 'de' }),
		'1,000 blocks': start(editor, { only: 'start', blocks: 1000 }),
	});
	const writing = await playInTurns(ROUNDS, lowest, {
		'empty post': () => read(editor({ only: 'writing' })),
		'1,000 blocks': () => read(editor({ only: 'writing', blocks: 1000 })),
	});
	return new Map([...writing, ...starts]);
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
		13,
	],
	[
		'first screen of 1,000 blocks / an app of one view',
		'1,000 blocks: first screen',
		'one view: first screen',
		24.4,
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
