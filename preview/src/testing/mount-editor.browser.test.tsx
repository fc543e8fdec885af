import { expect, test } from 'vitest';
import { page } from 'vitest/browser';

import { mountEditor } from './mount-editor';

test('the editor shows the post that the host gives it', async () => {
	await mountEditor({ html: '<!-- vt:paragraph -->\n<p>One</p>\n<!-- /vt:paragraph -->' });
	await expect.element(page.getByText('One')).toBeVisible();
});
