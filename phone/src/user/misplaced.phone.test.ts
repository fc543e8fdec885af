import {
	expect,
	field,
	illegible,
	misplaced,
	open,
	paragraphs,
	scenario,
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
		[{ aspectRatio: 1, maxWidth: 50 }, { aspectRatio: undefined }, 'aspectRatio'],
	] as const) {
		setNativeProps(view.node!, wrong);
		await wait(100);
		expect(misplaced().join('\n')).toMatch(new RegExp(fault));
		setNativeProps(view.node!, right);
		await wait(100);
	}
	expect(misplaced()).toEqual([]);
});

scenario("notices a text that can't be told from its background", async () => {
	await open(paragraphs('One', 'Two'));
	expect(illegible()).toEqual([]);
	setNativeProps(field('Two').view.node!, { color: 0xffeeeeee });
	expect(illegible().join()).toMatch(/^"Two" .* can't be told/);
});
