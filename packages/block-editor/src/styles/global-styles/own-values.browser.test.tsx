import { createBlock, serialize } from '@veltrane/blocks';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';

const RUST = 'rgb(168, 67, 29)';
const INK = 'rgb(43, 38, 32)';

test('a style shows what it refers to, and its lines as far apart as in a page', async () => {
	const texts = {
		Named: { color: { text: 'var:preset|color|rust' }, typography: { lineHeight: '200%' } },
		Large: { typography: { fontSize: 'var:preset|font-size|large', lineHeight: '44px' } },
		Lost: { color: { text: 'var(--vt--preset--color--gone)' } },
	};
	const { host } = await mountEditor({ theme: 'light' });
	const button = { text: 'Buy', style: { color: { background: 'var:preset|color|rust' } } };
	host.emit('updateHtml', {
		html: serialize([
			...Object.entries(texts).map(([content, style]) =>
				createBlock('core/paragraph', { content, style }),
			),
			createBlock('core/buttons', {}, [createBlock('core/button', button)]),
		]),
	});
	await expect.element(page.getByText('Buy')).toBeVisible();
	const lookOf = (text: string) => {
		const { color, fontSize, lineHeight } = getComputedStyle(page.getByText(text).element());
		return [color, fontSize, lineHeight];
	};
	expect(Object.keys(texts).map(lookOf)).toEqual([
		[RUST, '17px', '34px'],
		[INK, '22px', '44px'],
		[INK, '17px', '25.5px'],
	]);
	await expect.element(page.getByTestId('button-box')).toHaveStyle({ backgroundColor: RUST });
});
