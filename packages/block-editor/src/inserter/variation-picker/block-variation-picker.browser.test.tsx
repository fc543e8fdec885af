import { columns, group } from '@veltrane/icons';
import { mountEditor } from '@veltrane/preview/testing/mount-editor';
import { useState } from 'react';
import { beforeAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { InnerBlocks } from '../../index';
import { addBoxBlock, box, paragraph } from '../../testing';
import { BlockVariationPicker } from './block-variation-picker';

const variations = [
	{
		name: 'one',
		title: 'One text',
		icon: group,
		innerBlocks: [['core/paragraph', { content: 'New' }]],
	},
	{ name: 'two', title: 'Two boxes', icon: columns, innerBlocks: [['test/box'], ['test/box']] },
] as const;

function Box({ clientId }: { clientId: string }) {
	const [isOpen, setIsOpen] = useState(true);
	return (
		<>
			<InnerBlocks />
			<BlockVariationPicker
				isVisible={isOpen}
				onClose={() => setIsOpen(false)}
				clientId={clientId}
				variations={variations}
			/>
		</>
	);
}

beforeAll(() => addBoxBlock({ edit: Box }));

test('the blocks of the chosen layout take the place of all in a container', async () => {
	const { savedHtml } = await mountEditor({ html: box({}, paragraph('Old')) });
	const choice = page.getByLabelText('One text block');
	await expect.element(choice).toBeVisible();
	await userEvent.click(choice);
	await expect.element(choice).not.toBeInTheDocument();
	expect(await savedHtml()).toBe(box({}, paragraph('New')));
});
