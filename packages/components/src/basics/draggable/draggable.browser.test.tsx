import { pointOn, tap, touch, wait } from '@veltrane/preview/testing/touch';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { beforeEach, expect, it, vi } from 'vitest';
import { page as browser } from 'vitest/browser';

import { draw } from '../../testing';
import { Draggable, DraggableTrigger } from './index';

const log = vi.fn();
const onPress = vi.fn();

beforeEach(() => {
	log.mockClear();
	onPress.mockClear();
});

const Rows = ({ enabled, minDuration = 500 }: { enabled?: boolean; minDuration?: number }) => (
	<GestureHandlerRootView>
		<View style={{ height: 40 }} />
		<Draggable
			onDragStart={(drag) => log('start', drag)}
			onDragOver={(position) => log('over', position)}
			onDragEnd={(drop) => log('end', drop)}
		>
			<ScrollView testID="list">
				{Array.from({ length: 30 }, (_, index) => (
					<DraggableTrigger
						key={index}
						id={`id ${index}`}
						enabled={enabled}
						minDuration={minDuration}
						onLongPress={() => log('press')}
					>
						<Pressable onPress={onPress} style={{ height: 60 }}>
							<Text>row {index}</Text>
						</Pressable>
					</DraggableTrigger>
				))}
			</ScrollView>
		</Draggable>
	</GestureHandlerRootView>
);

const row = (index: number) =>
	pointOn(browser.getByText(`row ${index}`, { exact: true }).element(), { x: 10, y: 10 });

const list = () => browser.getByTestId('list').element();
const calls = (name: string) => log.mock.calls.filter(([call]) => call === name);

async function pickUp(index: number) {
	const finger = await touch(row(index));
	await expect.poll(() => calls('start')).toHaveLength(1);
	return finger;
}

it('drags what was pressed long enough, and tells where the finger is on the surface', async () => {
	await draw(<Rows />);
	const { x, y } = row(2);
	const finger = await pickUp(2);
	expect(calls('start')).toEqual([['start', { x, y: y - 40, id: 'id 2' }]]);
	await expect.poll(() => calls('press')).toHaveLength(1);
	await finger.moveTo({ x: 100, y: 400 });
	await expect.poll(() => log.mock.lastCall).toEqual(['over', { x: 100, y: 360 }]);
	await finger.lift();
	await expect.poll(() => log.mock.lastCall).toEqual(['end', { id: 'id 2' }]);
	expect(list().scrollTop).toBe(0);
	expect(onPress).not.toHaveBeenCalled();
});

it('drops nothing when the system takes the touch away', async () => {
	await draw(<Rows />);
	const finger = await pickUp(2);
	await finger.moveTo({ x: 100, y: 400 });
	await finger.cancel();
	await expect.poll(() => log.mock.lastCall).toEqual(['end', {}]);
	expect(calls('end')).toHaveLength(1);
});

it('leaves taps and scrolling to the content', async () => {
	// A busy machine may delay the finger's first move by half a second, which must not count as a long
	// press.
	const minDuration = 2000;
	await draw(<Rows minDuration={minDuration} />);
	await tap(row(2));
	await expect.poll(() => onPress.mock.calls).toHaveLength(1);
	const finger = await touch(row(5));
	await finger.moveTo({ x: 10, y: 100 });
	await wait(minDuration + 100);
	await finger.lift();
	expect(list().scrollTop).toBeGreaterThan(100);
	expect(log).not.toHaveBeenCalled();
});

it('drags nothing by a trigger that is switched off', async () => {
	await draw(<Rows enabled={false} />);
	await (await touch(row(2), 700)).lift();
	expect(log).not.toHaveBeenCalled();
});
