/** Who gets the strokes while views, fingers and a busy script disagree. */
import {
	beBusy,
	device,
	expect,
	fields,
	focused,
	open,
	paragraphs,
	savedHtml,
	scenario,
	tapInto,
	type,
	wait,
} from '@veltrane/phone';
import { emitInput } from '../src/fabric/events';
import type { View } from '../src/fabric/view';
import { behaviours } from '../src/fabric/view';
import { fieldOf } from '../src/views/marquet';

const takeFocus = (view: View) => behaviours.get(view.name)!.commands!.focus!(view);

function touch(view: View, type: 'topTouchStart' | 'topTouchEnd') {
	const finger = { identifier: 0, target: view.tag, timestamp: 0, pageX: 0, pageY: 0 };
	const touches = type === 'topTouchStart' ? [finger] : [];
	emitInput(view, type, { ...finger, touches, changedTouches: [finger] });
}

scenario(
	'writes where the finger was, however its touch, the focus and the caret come',
	async () => {
		for (const lag of [0, 40]) {
			for (const [first = 0, second = 0] of [[], [1], [0, 1], [5, 5], [30], [0, 30], [60, 60]]) {
				for (const isCaretFirst of [false, true]) {
					await open(paragraphs('One', 'Three'));
					await tapInto('One');
					device.lag = () => lag;
					const { view } = fields()[2]!;
					const steps = [() => takeFocus(view), () => fieldOf(view).select(2)];
					if (isCaretFirst) steps.reverse();
					touch(view, 'topTouchStart');
					await wait(60);
					touch(view, 'topTouchEnd');
					await wait(first);
					steps[0]!();
					await wait(second);
					steps[1]!();
					await wait(1000);
					await type('ab');
					await wait(1000);
					device.lag = undefined;
					const how = JSON.stringify({ lag, first, second, isCaretFirst });
					expect(await savedHtml(), how).toBe(paragraphs('One', 'Thabree'));
				}
			}
		}
	},
);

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
	'deletes one character behind a paste, where the view still shows the emoji before it',
	async () => {
		await open(paragraphs('One'));
		await tapInto('One');
		device.lag = () => 60;
		focused().type('😀');
		focused().paste('letters');
		await wait(30);
		focused().press(8, false, 2);
		await wait(1500);
		device.lag = undefined;
		expect(await savedHtml()).toBe(paragraphs('One😀letter'));
	},
);
