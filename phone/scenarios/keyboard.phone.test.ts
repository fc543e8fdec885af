/**
 * Typing while texts and events are delayed between the native views and a busy script: each key must reach
 * the right text.
 */
import {
	beBusy,
	block,
	device,
	expect,
	fields,
	find,
	focused,
	host,
	isIOS,
	now,
	open,
	paragraphs,
	postOf,
	press,
	savedHtml,
	scenario,
	tap,
	tapInto,
	type,
	wait,
} from '@veltrane/phone';
import { emitInput } from '../src/fabric/events';
import type { View } from '../src/fabric/view';
import { behaviours } from '../src/fabric/view';
import { fieldOf } from '../src/views/marquet';

const list = (...items: string[]) => {
	const inner = postOf(...items.map((item) => block('list-item', `<li>${item}</li>`)));
	return block('list', `<ul class="vt-block-list">${inner}</ul>`);
};

const takeFocus = (view: View) => behaviours.get(view.name)!.commands!.focus!(view);

async function touch(view: View): Promise<void> {
	const finger = { identifier: 0, target: view.tag, timestamp: 0, pageX: 0, pageY: 0 };
	emitInput(view, 'topTouchStart', { ...finger, touches: [finger], changedTouches: [finger] });
	await wait(60);
	emitInput(view, 'topTouchEnd', { ...finger, touches: [], changedTouches: [finger] });
}

async function enterAndTap(letter: string, view: View, caret: number): Promise<void> {
	focused().press(13);
	await wait(60);
	focused().type(letter);
	await wait(60);
	await touch(view);
	takeFocus(view);
	focused().select(caret);
}

scenario(
	'writes where the finger was, however its touch, the focus and the caret come',
	async () => {
		for (const [lag, at] of [
			[0, 2],
			[40, 2],
			[40, 0],
		] as const) {
			for (const [first = 0, second = 0] of [[], [1], [0, 1], [5, 5], [30], [0, 30], [60, 60]]) {
				for (const isCaretFirst of [false, true]) {
					await open(paragraphs('One', 'Three'));
					await tapInto('One');
					device.lag = () => lag;
					const { view } = fields()[2]!;
					const steps = [() => takeFocus(view), () => fieldOf(view).select(at)];
					if (isCaretFirst) steps.reverse();
					await touch(view);
					await wait(first);
					steps[0]!();
					await wait(second);
					steps[1]!();
					await wait(1000);
					await type('ab');
					await wait(1000);
					device.lag = undefined;
					const how = JSON.stringify({ lag, at, first, second, isCaretFirst });
					expect(await savedHtml(), how).toBe(paragraphs('One', at ? 'Thabree' : 'abThree'));
				}
			}
		}
	},
);

scenario('types on where a finger has put the caret just before, in one task', async () => {
	await open(paragraphs('One', 'Three'));
	await tapInto('One');
	takeFocus(fields()[2]!.view);
	focused().select(2);
	for (const letter of 'abcd') {
		focused().type(letter);
		await wait(120);
	}
	await wait(1500);
	expect(await savedHtml()).toBe(paragraphs('One', 'Thabcdree'));
});

scenario('writes into two texts that were tapped while the script was busy', async () => {
	await open(paragraphs('One', 'Two', 'Three'));
	await tapInto('One');
	const [, , two, three] = fields();
	beBusy(400);
	takeFocus(two!.view);
	focused().select(1);
	await wait(60);
	focused().type('x');
	await wait(60);
	takeFocus(three!.view);
	focused().select(2);
	for (const letter of 'abc') {
		await wait(90);
		focused().type(letter);
	}
	await wait(1500);
	expect(await savedHtml()).toBe(paragraphs('One', 'Txwo', 'Thabcree'));
});

scenario('presses act on what was typed just before, however busy the script is', async () => {
	await open(paragraphs('One', 'Three'));
	await tapInto('One');
	const { view } = fields()[2]!;
	beBusy(600);
	await enterAndTap('b', view, 2);
	await wait(60);
	focused().type('c');
	await wait(1500);
	await type('d');
	expect(await savedHtml()).toBe(paragraphs('One', 'b', 'Thcdree'));

	await open(list('One', 'Two'));
	await tapInto('Two');
	const indent = find('Indent');
	beBusy(600);
	focused().press(13);
	focused().type('b');
	await wait(60);
	await touch(indent);
	await wait(1500);
	expect(await savedHtml()).toMatch(
		/<li>Two<!-- vt:list -->\s*<ul[^>]*><!-- vt:list-item -->\s*<li>b</,
	);
});

scenario(
	'writes into the second text of a block that is tapped behind Enter, all while busy',
	async () => {
		const pullquote = (source: string) => {
			const quote = `<blockquote><p>Said</p><cite>${source}</cite></blockquote>`;
			return block('pullquote', `<figure class="vt-block-pullquote">${quote}</figure>`);
		};
		await open(postOf(paragraphs('One'), pullquote('Who')));
		await tapInto('One');
		const { view } = fields().at(-1)!;
		device.lag = () => 20;
		beBusy(400);
		await enterAndTap('a', view, 1);
		for (const letter of 'bc') {
			await wait(60);
			focused().type(letter);
		}
		await wait(1500);
		device.lag = undefined;
		expect(await savedHtml()).toBe(postOf(paragraphs('One', 'a'), pullquote('Wbcho')));
	},
);

scenario('does all that was pressed while the script was busy, in its order', async () => {
	await open(list('One', 'Two'));
	await tapInto('Two');
	const indent = find('Indent');
	beBusy(400);
	await touch(indent);
	for (const key of ['b', '', 'c']) {
		await wait(60);
		if (key) focused().type(key);
		else focused().press(13);
	}
	await wait(1500);
	expect(await savedHtml()).toMatch(/<li>One<[^]*<ul[^]*<li>Twob<[^]*<li>c</);

	await open(paragraphs('One'));
	await tapInto('One');
	const bold = find('Bold');
	for (const letters of ['ab', 'cd']) {
		beBusy(300);
		await touch(bold);
		for (const letter of letters) {
			await wait(60);
			focused().type(letter);
		}
	}
	await wait(1500);
	await type('e');
	expect(await savedHtml()).toBe(paragraphs('One<strong>ab</strong>cde'));
});

scenario('goes back to where the finger was in a text whose formats were switched', async () => {
	await open(paragraphs('One', 'Two'));
	await tapInto('One');
	await tap('Bold');
	await tapInto('Two', 1);
	await type('a');
	await tapInto('One', 2);
	await type('b');
	expect(await savedHtml()).toBe(paragraphs('Onbe', 'Tawo'));
});

scenario('types plain behind a word that was made bold while the script was busy', async () => {
	await open(paragraphs('One two'));
	await tapInto('One two', 0, 3);
	const bold = find('Bold');
	device.lag = () => 20;
	beBusy(300);
	await touch(bold);
	await wait(50);
	focused().select(3);
	for (const letter of 'ab') {
		await wait(60);
		focused().type(letter);
	}
	await wait(1500);
	device.lag = undefined;
	expect(await savedHtml()).toBe(paragraphs('<strong>One</strong>ab two'));
});

scenario('loses no key between texts that come and go', async () => {
	for (const [keys, expected] of [
		['↵a←←b', list('Oneb')],
		['↵↵ab', postOf(list('One'), paragraphs('ab'))],
	] as const) {
		for (const [lag, gap] of [
			[20, 30],
			[50, 50],
			[80, 70],
		] as const) {
			await open(list('One'));
			await tapInto('One');
			device.lag = () => lag;
			for (const key of keys) {
				if (key === '↵') focused().press(13);
				else if (key === '←') focused().press(8);
				else focused().type(key);
				await wait(gap);
			}
			await wait(1500);
			device.lag = undefined;
			expect(await savedHtml(), `${keys} ${lag} ${gap}`).toBe(expected);
		}
	}
});

scenario('goes on in a text while the host adds a block behind it', async () => {
	await open(paragraphs('One'));
	await tapInto('One');
	device.lag = () => 60;
	host.send('mediaAppend', { mediaType: 'audio', mediaId: 1, mediaUrl: 'file:///1.bin' });
	await wait(30);
	await press('Delete');
	await wait(1000);
	device.lag = undefined;
	await type('!');
	expect(await savedHtml()).toContain('<p>One!</p>');
});

scenario('goes on behind a view that refused the keyboard', async () => {
	await open(paragraphs('One', 'Two'));
	await tapInto('One');
	const commands = behaviours.get('Marquet')!.commands!;
	const { focus } = commands;
	commands.focus = () => {};
	focused().press(13);
	await wait(1500);
	commands.focus = focus!;
	await tapInto('Two', 1);
	await type('abc');
	expect(await savedHtml()).toBe(paragraphs('One', '', 'Tabcwo'));
});

scenario(
	'deletes one character behind a paste that its view has yet to show, and no word',
	async () => {
		for (const [typed, units, expected] of [
			['😀', 2, 'One😀letter'],
			['ดี', 2, 'Oneดีletter'],
			[' two', 4, 'One twoletters'],
		] as const) {
			await open(paragraphs('One'));
			await tapInto('One');
			device.lag = () => 60;
			focused().replace(focused().selection, typed);
			focused().paste('letters');
			await wait(30);
			focused().press(8, false, units);
			await wait(1500);
			device.lag = undefined;
			expect(await savedHtml()).toBe(paragraphs(expected));
		}
	},
);

scenario('writes behind Enter while texts and events are late for a moment', async () => {
	await open(paragraphs('One two'));
	await tapInto('One two', 3);
	let lateUntil = now() + 90;
	device.lag = () => Math.max(0, lateUntil - now()) + 20;
	focused().press(13);
	await wait(60);
	focused().type('m');
	lateUntil = now() + 330;
	for (const letter of 'orn') {
		await wait(150);
		focused().type(letter);
	}
	await wait(1500);
	expect(await savedHtml()).toBe(paragraphs('One', 'morn two'));
});

scenario(
	'stays behind Enter while the script is busy for longer than a view may take',
	async () => {
		await open(paragraphs('One two'));
		await tapInto('One two', 3);
		device.lag = () => 20;
		focused().press(13);
		await wait(20);
		beBusy(700);
		for (const letter of 'abcd') {
			focused().type(letter);
			await wait(100);
		}
		await wait(1500);
		device.lag = undefined;
		expect(await savedHtml()).toBe(paragraphs('One', 'abcd two'));
	},
);

scenario('takes dictated words once from a view that names no text', async () => {
	for (const busy of [0, 300, 600]) {
		await open(paragraphs('One'));
		device.manners = ['namesNoText'];
		await tapInto('One');
		await type('!');
		device.lag = () => 20;
		beBusy(busy);
		focused().press(13);
		for (const words of ['And', ' then', ' we', ' ate']) {
			await wait(80);
			focused().replace(focused().selection, words);
		}
		await wait(1500);
		device.lag = undefined;
		expect(await savedHtml(), `${busy}`).toBe(paragraphs('One!', 'And then we ate'));
	}
});

scenario('stays behind Enter, though a word is corrected that began before it', async () => {
	await open(paragraphs('We are home'));
	await tapInto('We are home');
	device.lag = () => 30;
	focused().press(13);
	await wait(40);
	// The view in which Enter was pressed still has the keyboard, and then has "homei" before its caret.
	focused().type('i');
	await wait(10);
	focused().replace({ start: 7, end: 12 }, 'homie');
	await wait(300);
	await type(' am');
	await wait(1500);
	expect(fields().map(({ text }) => text)).toEqual(['Title', 'We are home', 'i am']);
	expect(await savedHtml()).toBe(paragraphs('We are home', 'i am'));
});

scenario('writes behind Enter as the words look that follow, an emoji too', async () => {
	for (const typed of ['😀', 'ab']) {
		await open(paragraphs('One<strong>two</strong> six'));
		await tapInto('Onetwo six', 3);
		focused().press(13);
		for (const character of typed) focused().type(character);
		await wait(1500);
		expect(await savedHtml()).toBe(paragraphs('One', `<strong>${typed}two</strong> six`));
	}
});

scenario('writes at the start of the words that Enter has moved down', async () => {
	await open(paragraphs('OneTwo'));
	await tapInto('OneTwo', 3);
	const marquet = behaviours.get('Marquet')!;
	const { commands, update } = marquet;
	let early: View | undefined;
	// Imitates Android, which moves the caret to the end of the text if a view is told to take the focus
	// before it is on the screen.
	if (!isIOS) marquet.commands = { ...commands, focus: (view) => void (early = view) };
	marquet.update = (view, ...props) => {
		update!(view, ...props);
		if (view !== early) return;
		early = undefined;
		fieldOf(view).select(fieldOf(view).text.length);
		commands!.focus!(view);
	};
	await press('Enter');
	await wait(300);
	Object.assign(marquet, { commands, update });
	await type('ab');
	expect(await savedHtml()).toBe(paragraphs('One', 'abTwo'));
});

scenario('takes selected words away with Enter, and none behind them', async () => {
	for (const [start, end, expected] of [
		[0, 4, ['', 'atwo six']],
		[2, 5, ['On', 'awo six']],
		[4, 11, ['One ', 'a']],
	] as const) {
		await open(paragraphs('One two six'));
		await tapInto('One two six', start, end);
		await press('Enter');
		await type('a');
		expect(await savedHtml()).toBe(paragraphs(...expected));
	}
});

scenario('leaves the caret in a text whose words were all selected and deleted', async () => {
	for (const text of ['T', 'Two']) {
		await open(paragraphs('One', text));
		await tapInto(text, 0, text.length);
		await press('Backspace');
		await type('a');
		expect(await savedHtml()).toBe(paragraphs('One', 'a'));
	}
});

scenario('keeps what is typed while the host replaces the post', async () => {
	for (const [html, kept] of [
		[paragraphs('One', 'New'), 'Oneabc'],
		[paragraphs('New'), 'abc'],
	] as const) {
		await open(paragraphs('One', 'Two'));
		await tapInto('One');
		device.lag = () => 60;
		host.send('updateHtml', { html });
		for (const letter of 'abc') {
			focused().type(letter);
			await wait(20);
		}
		await wait(1500);
		device.lag = undefined;
		expect(await savedHtml()).toContain(kept);
	}
});

scenario('goes on at the end of the text to which Backspace leads back', async () => {
	await open(paragraphs('One'));
	await tapInto('One');
	focused().press(13);
	focused().press(8);
	await wait(1000);
	await type('ab');
	expect(await savedHtml()).toBe(paragraphs('Oneab'));
});

scenario(
	'deletes letters, and no jump target behind them, in the text to which Backspace leads',
	async () => {
		const post = (text: string) => paragraphs(`${text}<a id="end"></a>`);
		await open(postOf(post('Four'), paragraphs('')));
		await tapInto('');
		device.lag = () => 40;
		for (let times = 0; times < 3; times++) {
			focused().press(8);
			await wait(50);
		}
		await wait(1500);
		device.lag = undefined;
		expect(await savedHtml()).toBe(post('Fo'));
	},
);

scenario('deletes on where a text went before the phone could give it the keyboard', async () => {
	const heading = block('heading', '<h3 class="vt-block-heading">a</h3>', { level: 3 });
	await open(postOf(paragraphs('Friend'), heading));
	await tapInto('a');
	device.lag = () => 10;
	device.cost = (type, { keyCode }) => (keyCode === 13 ? 90 : /Change$|KeyDown/.test(type) ? 8 : 0);
	beBusy(300);
	focused().press(13);
	await wait(140);
	for (const gap of [160, 50, 50, 50, 50, 50]) {
		focused().press(8);
		await wait(gap);
	}
	await wait(1500);
	device.lag = undefined;
	device.cost = undefined;
	expect(await savedHtml()).toBe(paragraphs('Fri'));
});
