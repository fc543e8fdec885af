import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { addPost, button, open, press, site } from './scene';

it('keeps password and date of a draft whose status is chosen with the arrow keys', async () => {
	const secret = { password: 'hunter2', date: '2999-02-03T09:00:00' };
	await open(addPost(140, secret));
	await press(button('Change post status: Draft'));
	await press(page.getByRole('radio', { name: 'Draft' }), '{ArrowDown}{ArrowDown}');
	await expect.element(page.getByRole('checkbox', { name: /Password/ })).not.toBeInTheDocument();
	await userEvent.keyboard('{ArrowDown}{ArrowDown}');
	await expect.element(page.getByRole('radio', { name: 'Published' })).toBeChecked();
	await userEvent.keyboard('{Escape}');
	await press(button('Schedule'));
	await press(button('Schedule').last());
	await expect.poll(() => site.find('posts', 140)).toMatchObject({ status: 'publish', ...secret });
});
