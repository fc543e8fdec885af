import {
	expect,
	field,
	find,
	illegible,
	misplaced,
	open,
	paragraphs,
	scenario,
	scroll,
	tapInto,
	wait,
} from '@veltrane/phone';
import { setNativeProps } from '../fabric/tree';

scenario('notices what lies in a wrong place', async () => {
	await open(paragraphs('One', 'Two'));
	const { view } = field('Two');
	expect(misplaced()).toEqual([]);
	for (const [wrong, right, fault] of [
		[{ start: 400 }, { start: 0 }, "can't be reached"],
		[{ top: -35 }, { top: 0 }, '"Two" .* lies on "One"'],
		[{ maxWidth: 0 }, { maxWidth: 400 }, 'has no size'],
		[{ hitSlop: 30 }, { hitSlop: 0 }, '"Two" .* takes touches on "One"'],
		[{ aspectRatio: 1, maxWidth: 50 }, { aspectRatio: undefined }, 'aspectRatio'],
	] as const) {
		setNativeProps(view.node!, wrong);
		await wait(100);
		expect(misplaced().join('\n')).toMatch(new RegExp(fault));
		setNativeProps(view.node!, right);
		await wait(100);
	}
	expect(misplaced()).toEqual([]);

	// At the lower end of the list, which the toolbar covers while the keyboard is up.
	await tapInto('One');
	const end = find('block-list').children.at(-1)!.frame;
	const { frame } = view;
	setNativeProps(view.node!, { top: end.y + end.height - frame.y - frame.height });
	await wait(100);
	expect(misplaced().join('\n')).toMatch(/"Two" .* can't be reached/);
});

scenario('notices that a line is written out of sight', async () => {
	await open(paragraphs(...Array.from({ length: 30 }, (_, at) => `${at}`)));
	await tapInto('3');
	expect(misplaced()).toEqual([]);
	await scroll(find('block-list'), 1000);
	expect(misplaced().join('\n')).toMatch(/"3" .* is written out of sight/);
});

scenario("notices a text that can't be told from its background", async () => {
	await open(paragraphs('One', 'Two'));
	expect(illegible()).toEqual([]);
	setNativeProps(field('Two').view.node!, { color: 0xffeeeeee });
	expect(illegible().join()).toMatch(/^"Two" .* can't be told/);
});
