import { SlotFillProvider } from '@veltrane/components';
import { createRoot } from 'react-dom/client';
import { expect, it, onTestFinished } from 'vitest';
import { page } from 'vitest/browser';
import { ComplementaryArea, PinnedItems, PluginContext } from '.';

it('tells areas of the same name apart by the plug-ins that show them', async () => {
	const root = createRoot(document.body.appendChild(document.createElement('div')));
	onTestFinished(() => root.unmount());
	root.render(
		<SlotFillProvider>
			<PinnedItems.Slot scope="test" />
			{['weather', 'tides'].map((name) => (
				<PluginContext key={name} value={{ name }}>
					<ComplementaryArea scope="test" name="today" title={name} />
				</PluginContext>
			))}
		</SlotFillProvider>,
	);
	for (const name of ['weather', 'tides']) {
		const button = page.getByRole('button', { name });
		await expect.element(button).toHaveAttribute('aria-controls', `${name}:today`);
	}
});
