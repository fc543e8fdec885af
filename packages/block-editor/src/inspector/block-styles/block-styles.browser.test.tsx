import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { beforeAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { addBoxBlock } from '../../testing';
import { BlockStyles } from '.';

const URL = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="90" height="90"><rect width="90" height="90" fill="teal"/></svg>')}`;

beforeAll(() =>
	addBoxBlock({
		styles: [
			{ name: 'rounded', label: 'Rounded' },
			{ name: 'framed', label: 'Framed' },
		],
		edit: ({ clientId }: { clientId: string }) => <BlockStyles clientId={clientId} url={URL} />,
		save: () => null,
	}),
);

test('a block takes the style that is chosen, and keeps its other classes', async () => {
	const { savedHtml } = await mountEditor({
		html: '<!-- vt:test/box {"className":"mine"} /-->',
	});
	const style = (name: string) => page.getByRole('radio', { name });
	await expect.element(style('Default')).toBeChecked();
	await userEvent.click(style('Rounded'));
	await expect.element(style('Rounded')).toBeChecked();
	await userEvent.click(style('Framed'));
	expect(await savedHtml()).toBe('<!-- vt:test/box {"className":"mine is-style-framed"} /-->');
});
