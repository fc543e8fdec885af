/**
 * Somebody writes a post on a phone and at a desk. The line breaks off, and the phone ends the app. `SEEDS`
 * plays other sessions than the usual ones, as in `monkey.phone.test.ts`.
 */
import { createRandom, type Random } from '@veltrane/blocks/testing/random';
import {
	allowFault,
	device,
	fault,
	fields,
	focused,
	focusedView,
	hasFaults,
	now,
	paragraphs,
	scenario,
	setup,
	tapInto,
	wait,
} from '@veltrane/phone';
import {
	CarefulHost,
	type PostRecord,
	type Site,
	type Text,
	type Version,
	isSame,
} from './careful-host';

class DistantSite implements Site {
	private versions: Version[] = [{ html: paragraphs('One', 'Two'), title: 'Title', version: 1 }];
	isUp = true;
	losesNextAnswer = false;
	constructor(private random: Random) {}

	get post() {
		return this.versions.at(-1)!;
	}

	set post(next: Version) {
		this.versions.push(next);
	}

	private async travel() {
		const time = this.random.below(600);
		await new Promise((resolve) => void setTimeout(resolve, time));
		if (!this.isUp) throw new Error('No line');
	}

	async load(): Promise<Version> {
		await this.travel();
		const { post } = this;
		await this.travel();
		return post;
	}

	async find(text: Text, known: number) {
		await this.travel();
		return this.versions.find((one) => one.version > known && isSame(one, text))?.version;
	}

	async store(text: Text, known: number): Promise<number> {
		await this.travel();
		if (known !== this.post.version) throw new Error('There is a newer version');
		this.post = { ...text, version: known + 1 };
		const isLost = this.losesNextAnswer;
		this.losesNextAnswer = false;
		await this.travel();
		if (isLost) throw new Error('No answer');
		return known + 1;
	}
}

const wordsOf = ({ html }: Text): string[] => html.match(/[pd]\d+;/g) ?? [];

const STEPS = 40;

type Note = (what: string, detail?: unknown) => void;

async function play(random: Random, site: DistantSite, note: Note) {
	const disk: { post?: PostRecord } = {};
	let app = new CarefulHost(site, disk, note);
	const written = new Map<string, number>();
	/** The words that somebody chose to drop, and those that the phone lost when it ended the app in sight. */
	const dropped = new Set<string>();
	const drop = (words: Iterable<string>, kept: Text) => {
		const stay = wordsOf(kept);
		for (const word of words) if (!stay.includes(word)) dropped.add(word);
	};
	const ofPhone = () => [...written.keys()].filter((word) => word.startsWith('p'));

	async function write() {
		const texts = fields().filter(({ text }) => /^(One|Two)/.test(text));
		if (texts.length === 0) return;
		if (!focusedView() || random.chance(0.5)) await tapInto(random.pick(texts).text);
		const word = `p${written.size};`;
		note('types', word);
		for (const letter of ` ${word}`) {
			if (!focusedView()) return;
			focused().type(letter);
			await wait(random.below(120));
		}
		written.set(word, now());
	}

	function writeAtDesk() {
		const word = `d${written.size};`;
		written.set(word, now());
		note('desk', word);
		const { html, title, version } = site.post;
		const at = random.chance(0.5) ? html.indexOf('</p>') : html.lastIndexOf('</p>');
		const longer = `${html.slice(0, at)} ${word}${html.slice(at)}`;
		site.post = { html: longer, title: `${title}!`, version: version + 1 };
	}

	function answer() {
		if (!app.question) return;
		const [mine, theirs] = [wordsOf(disk.post!), wordsOf(app.question)];
		const isNeeded =
			!theirs.every((word) => mine.includes(word)) && !mine.every((word) => theirs.includes(word));
		if (!isNeeded) fault('Asked though nothing would be lost');
		const isMine = random.chance(0.5);
		note('keeps', isMine ? "the phone's" : "the site's");
		if (isMine) drop(wordsOf(app.question), disk.post!);
		else drop(ofPhone(), app.question);
		app.choose(isMine);
	}

	async function restart() {
		app.end();
		await wait(random.below(3000));
		app = new CarefulHost(site, disk, note);
		void app.open();
		await wait(random.below(4000));
	}

	const leave = async () => {
		note('leaves');
		app.ask();
		await wait(200);
		if (random.chance(0.5)) await restart();
	};
	/** Somebody has written at a desk, takes up the phone, and writes on before it has the site's version. */
	const comeBack = async () => {
		note('comes back');
		await wait(random.below(3000));
		if (random.chance(0.7)) writeAtDesk();
		void app.compare();
		await wait(random.below(800));
		await write();
	};
	const crash = async () => {
		note('crash');
		const late = ofPhone().filter((word) => now() - written.get(word)! < 1300);
		if (disk.post) drop(late, disk.post);
		await restart();
	};
	const steps: [number, () => unknown][] = [
		[8, write],
		[4, () => wait(random.below(4000))],
		[5, writeAtDesk],
		[3, () => note('line', (site.isUp = !site.isUp))],
		[2, () => note('answer lost', (site.losesNextAnswer = true))],
		[4, leave],
		[5, comeBack],
		[1, crash],
		[4, answer],
	];

	await restart();
	for (let step = 0; step < STEPS && !hasFaults(); step++) {
		let rest = random() * steps.reduce((sum, [weight]) => sum + weight, 0);
		await steps.find(([weight]) => (rest -= weight) < 0)![1]();
	}
	note('end');
	site.isUp = true;
	site.losesNextAnswer = false;
	for (let turn = 0; turn < 4; turn++) {
		await wait(6000);
		answer();
		void app.compare();
	}
	await wait(6000);
	const stored = wordsOf(site.post);
	const lost = [...written.keys()].filter((word) => !stored.includes(word) && !dropped.has(word));
	if (lost.length > 0) fault(`Lost: ${lost.join(' ')}`);
	if (!isSame(site.post, disk.post)) fault(`The phone has ${JSON.stringify(disk.post)}`);
	const shown = fields().map(({ text }) => text);
	for (const word of stored) {
		if (!shown.some((text) => text.includes(word))) fault(`Not shown: ${word}`);
	}
}

for (const seed of setup.parameters.seeds ?? [2, 9, 10]) {
	scenario(`loses no word between a phone and a desk in the session of seed ${seed}`, async () => {
		// The site's version may take the place of a text while the finger is on its way.
		allowFault(/^A finger on Marquet/);
		const steps: string[] = [];
		const lag = createRandom(seed);
		if (seed % 2) device.lag = () => lag.below(60);
		const site = new DistantSite(createRandom(seed));
		await play(createRandom(seed), site, (what, detail) => {
			steps.push(`${now().toFixed()} ${what} ${JSON.stringify(detail) ?? ''}`);
		}).catch((error) => fault(`The session stopped: ${error.stack}`));
		if (hasFaults()) fault(`SEEDS=${seed} plays this again:\n${steps.join('\n')}`);
	});
}
