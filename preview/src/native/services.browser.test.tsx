import { createRoot } from 'react-dom/client';
import { FlatList, Text } from 'react-native';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';

vi.hoisted(() => {
	window.requestIdleCallback = () => 0;
});

test('a list draws the rows beyond its first screen in a browser that is never idle', async () => {
	const container = document.body.appendChild(document.createElement('div'));
	container.style.cssText = 'height: 600px; display: flex';
	const root = createRoot(container);
	onTestFinished(() => root.unmount());
	root.render(
		<FlatList
			data={Array.from({ length: 9 }, (_, row) => `Row ${row}`)}
			initialNumToRender={3}
			renderItem={({ item }) => <Text style={{ height: 300 }}>{item}</Text>}
		/>,
	);
	await expect.poll(() => page.getByText('Row 8').elements().length).toBe(1);
});
