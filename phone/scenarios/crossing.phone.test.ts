/**
 * Actions of the user while the native view still shows an older text than the post has, or while another
 * view has the keyboard.
 */
import {
	beBusy,
	block,
	device,
	expect,
	fields,
	find,
	focused,
	focusedView,
	host,
	open,
	paragraphs,
	postOf,
	savedHtml,
	scenario,
	tapInto,
	touch,
	type,
	wait,
} from '@veltrane/phone';

/**
 * Taps a text and puts the caret at an offset. The text may already have the keyboard. A phone doesn't report
 * the caret if it was there before.
 */
const touchAt = (field: ReturnType<typeof focused>, caret: number, gap?: number) =>
	touch(field.view, () => field.selection.end === caret || field.select(caret), gap);

async function typeEach(letters: string, gap: number): Promise<void> {
	for (const letter of letters) {
		await wait(gap);
		focused().type(letter);
	}
}

/** Returns the post's HTML after all events and texts have arrived. */
async function restingHtml(): Promise<string> {
	await wait(1500);
	device.lag = undefined;
	return savedHtml();
}

scenario('deletes one letter for a key behind a joint', async () => {
	for (const manners of [[], ['namesNoText']] as const) {
		for (const second of ['Three', '']) {
			device.manners = manners;
			await open(paragraphs('One two', second));
			await tapInto(second, 0);
			await wait(1500);
			for (let times = 0; times < 3; times++) {
				focused().press(8);
				await wait(300);
			}
			expect(await restingHtml(), `${manners}`).toBe(paragraphs(`One t${second}`));
		}
	}
});

scenario('deletes what was just pasted', async () => {
	for (const manners of [[], ['namesNoText']] as const) {
		device.manners = manners;
		await open(paragraphs('One'));
		await tapInto('One');
		focused().paste(' wrong');
		await wait(300);
		focused().select(3, 9);
		await wait(300);
		focused().press(8);
		await wait(300);
		await type('!');
		expect(await restingHtml(), `${manners}`).toBe(paragraphs('One!'));
	}
});

scenario('keeps what is typed right behind words that were all selected and deleted', async () => {
	for (const manners of [[], ['namesNoText']] as const) {
		device.manners = manners;
		await open(paragraphs('One', 'Two'));
		await tapInto('Two', 0, 3);
		device.lag = () => 100;
		focused().press(8);
		await typeEach('abc', 130);
		expect(await restingHtml(), `${manners}`).toBe(paragraphs('One', 'abc'));
	}
});

scenario('leaves the keyboard to a text that is tapped again right behind another', async () => {
	for (const [lag, busy, gap] of [
		[20, 600, 300],
		[60, 0, 40],
	] as const) {
		await open(paragraphs('One', 'Two'));
		await tapInto('One');
		const [, one, two] = fields();
		device.lag = () => lag;
		beBusy(busy);
		await touchAt(two!, 1);
		await wait(gap);
		await touchAt(one!, 2);
		await wait(1500);
		device.lag = undefined;
		expect(focusedView()?.tag).toBe(one!.view.tag);
	}
});

scenario('writes where the finger was, though the text has just changed elsewhere', async () => {
	const changes: [change: () => unknown, expected: string][] = [
		[() => focused().paste('PASTE'), 'OnePASTE two threexy'],
		[() => host.send('onUndoPressed'), 'One two threexy'],
	];
	for (const [change, expected] of changes) {
		for (const [lag, busy] of [
			[20, 500],
			[60, 0],
		] as const) {
			await open(paragraphs('One two three'));
			await tapInto('One two three', 3);
			if (expected.startsWith('One ')) await type('abc');
			await wait(1500);
			device.lag = () => lag;
			beBusy(busy);
			change();
			await wait(busy * 0.6);
			await touchAt(focused(), focused().text.length);
			await typeEach('xy', 80);
			expect(await restingHtml(), `${lag} ${busy}`).toBe(paragraphs(expected));
		}
	}
});

scenario('goes on where the finger was, though the text was to lose the keyboard', async () => {
	for (const [change, caret, expected] of [
		[() => focused().press(13), 3, ['Onex', 'Tabcwo', '']],
		[() => focused().press(13), 1, ['Onex', 'Tabc', 'wo']],
		[() => host.send('onUndoPressed'), 1, ['One', 'Tabcwo']],
		[() => touch(find('Hide keyboard')), 1, ['Onex', 'Tabcwo']],
	] as const) {
		await open(paragraphs('One', 'Two'));
		await tapInto('One');
		await type('x');
		await tapInto('Two', caret);
		await wait(1500);
		device.lag = () => 20;
		beBusy(500);
		void change();
		await wait(250);
		await touchAt(focused(), 1);
		await typeEach('abc', 120);
		expect(await restingHtml(), `${caret}`).toBe(paragraphs(...expected));
	}
});

scenario('keeps what is typed into a text that a key takes away under the finger', async () => {
	await open(paragraphs('One', 'Two'));
	await tapInto('One');
	const [, , two] = fields();
	device.lag = () => 60;
	beBusy(300);
	focused().press(46);
	await touchAt(two!, 2);
	// Some while the script is busy, and some before the phone has taken the text away.
	await typeEach('abcdefgh', 60);
	expect(await restingHtml()).toBe(paragraphs('OneTwo', 'abcdefgh'));
});

scenario(
	'keeps both halves of a text where the post is shown as HTML right behind Enter',
	async () => {
		device.manners = ['tellsGivenTexts'];
		for (const halves of [
			['One ', 'two'],
			['', 'One two'],
		] as const) {
			await open(paragraphs('One two'), { initialHtmlModeEnabled: false });
			await tapInto('One two', halves[0].length);
			beBusy(100);
			focused().press(13);
			await wait(20);
			host.send('toggleHTMLMode');
			await wait(1500);
			host.send('toggleHTMLMode');
			expect(await restingHtml()).toBe(paragraphs(...halves));
		}
	},
);

scenario('keeps the first letter behind a touch in a text that Backspace has moved', async () => {
	const quote = `<blockquote class="vt-block-quote">${paragraphs('One')}</blockquote>`;
	await open(postOf(block('quote', quote), paragraphs('Two')));
	await tapInto('Two', 0);
	await wait(600);
	const two = focused();
	device.lag = () => 60;
	two.press(8);
	await wait(30);
	await touchAt(two, 3);
	await typeEach('abcdefgh', 30);
	expect(await restingHtml()).toContain('abcdefgh');
});

scenario('writes where the finger was in a text that was left with Enter', async () => {
	for (const at of [0, 1]) {
		await open(paragraphs('One', 'Two'));
		await tapInto('One');
		device.lag = () => 50;
		focused().press(13);
		await typeEach('a', 60);
		await wait(1000);
		await touchAt(fields()[1]!, at);
		await typeEach('bc', 500);
		expect(await restingHtml()).toBe(paragraphs(at ? 'Obcne' : 'bcOne', 'a', 'Two'));
	}
});

scenario('writes where the finger was, however late the phone gives the keyboard', async () => {
	for (const [gap, pause, at, second] of [
		[0, 500, 0, 'abtwo'],
		[5, 500, 3, 'twoab'],
		[20, 500, 0, 'abtwo'],
		[100, 500, 0, 'abtwo'],
		[300, 500, 3, 'twoab'],
		// Two texts are tapped right behind each other.
		[0, 0, 0, 'abtwo'],
		[5, 50, 3, 'twoab'],
		[20, 0, 0, 'abtwo'],
	] as const) {
		for (const manners of [[], ['namesNoText']] as const) {
			device.manners = manners;
			await open(paragraphs('One two', 'Last'));
			await tapInto('One two', 4);
			focused().press(13);
			await wait(500);
			const [, , two, last] = fields();
			device.lag = () => 60;
			await touchAt(last!, 2, gap);
			await wait(pause);
			await touchAt(two!, at, gap);
			await typeEach('ab', 500);
			const html = paragraphs('One ', second, 'Last');
			expect(await restingHtml(), `${gap} ${pause} ${manners}`).toBe(html);
		}
	}
});

scenario('takes back nothing of what has just taken the place of selected letters', async () => {
	for (const [text, start, end, pasted, expected] of [
		['One 😀 two', 4, 6, 'PASTE', 'One PASTEx two'],
		['One two', 4, 7, 'not two', 'One not twox'],
	] as const) {
		await open(paragraphs(text));
		await tapInto(text, start, end);
		device.lag = () => 60;
		focused().paste(pasted);
		await typeEach('x', 60);
		expect(await restingHtml()).toBe(paragraphs(expected));
	}
	const verse = (text: string) => block('verse', `<pre class="vt-block-verse">${text}</pre>`);
	await open(verse('One two'));
	await tapInto('One two', 4, 5);
	device.lag = () => 60;
	focused().press(13);
	await typeEach('x', 60);
	expect(await restingHtml()).toBe(verse('One \nxwo'));
});

scenario('stays behind Enter where the phone takes its time to give the keyboard', async () => {
	await open(paragraphs('One two'));
	await tapInto('One two', 3);
	device.lag = () => 350;
	focused().press(13);
	await typeEach('abcdefgh', 150);
	await wait(1500);
	expect(await restingHtml()).toBe(paragraphs('One', 'abcdefgh two'));
});
