import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test } from 'vitest';

import { View } from './view';

test('a view hears of its new place when another grows, and when they change places', async () => {
	const root = createRoot(document.body.appendChild(document.createElement('div')));
	onTestFinished(() => root.unmount());
	const tops: Record<string, number> = {};
	const draw = (heights: Record<string, number>) =>
		root.render(
			<View>
				{Object.entries(heights).map(([name, height]) => (
					<View
						key={name}
						style={{ height }}
						onLayout={({ nativeEvent }) => (tops[name] = nativeEvent.layout.y)}
					/>
				))}
			</View>,
		);

	draw({ a: 10, b: 20 });
	await expect.poll(() => tops).toEqual({ a: 0, b: 10 });
	draw({ a: 15, b: 20 });
	await expect.poll(() => tops).toEqual({ a: 0, b: 15 });
	draw({ b: 20, a: 15 });
	await expect.poll(() => tops).toEqual({ a: 20, b: 0 });
});
