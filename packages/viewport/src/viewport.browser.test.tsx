import { createRoot } from 'react-dom/client';
import { Text } from 'react-native';
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { ifViewportMatches, withViewportMatch } from './index';

const Wide = ifViewportMatches('medium')(({ label }: { label: string }) => <Text>{label}</Text>);
const Column = withViewportMatch({ isNarrow: '< small' })(({ isNarrow }: { isNarrow: boolean }) => (
	<Text>{isNarrow ? 'narrow' : 'roomy'}</Text>
));

it('draws by the width of the window, also after it has changed', async () => {
	await page.viewport(800, 600);
	const container = document.body.appendChild(document.createElement('div'));
	const root = createRoot(container);
	root.render(
		<>
			<Wide label="wide, " />
			<Column />
		</>,
	);
	for (const [width, text] of [
		[800, 'wide, roomy'],
		[700, 'roomy'],
		[500, 'narrow'],
		[782, 'wide, roomy'],
	] as const) {
		await page.viewport(width, 600);
		await expect.poll(() => container.textContent).toBe(text);
	}
	root.unmount();
});
