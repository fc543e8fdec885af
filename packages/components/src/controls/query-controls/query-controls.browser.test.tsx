import { pointOn, tap } from '@veltrane/preview/testing/touch';
import { beforeEach, expect, it } from 'vitest';
import { page as browser } from 'vitest/browser';
import type { Locator } from 'vitest/browser';

import { draw, page, settled } from '../../testing';
import { QueryControls } from './index';
import type { QueryControlsProps } from './index';

const calls: unknown[][] = [];
const handler = (name: string) => (value: unknown) => void calls.push([name, value]);
const handlers: QueryControlsProps = {
	onOrderChange: handler('order'),
	onOrderByChange: handler('orderBy'),
	onCategoryChange: handler('category'),
	onNumberOfItemsChange: handler('number'),
};
const categoriesList = [
	{ id: 1, name: 'News', parent: 0 },
	{ id: 2, name: 'Fish &amp; chips', parent: 1 },
	{ id: 3, name: 'Recipes', parent: 2 },
];

const press = async (locator: Locator) => {
	await expect.element(locator).toBeVisible();
	await settled();
	await tap(pointOn(locator.element()));
	await settled();
};

beforeEach(() => void calls.splice(0));

it.each([
	[
		'A → Z',
		[
			['order', 'asc'],
			['orderBy', 'title'],
		],
	],
	['Oldest to newest', [['order', 'asc']]],
	['Newest to oldest', []],
])('orders by %s', async (option, expected) => {
	await draw(<QueryControls order="desc" orderBy="date" {...handlers} />);
	await press(browser.getByText('Order by'));
	await press(browser.getByText(option).last());
	expect(calls).toEqual(expected);
});

it('offers the categories under each other, or all', async () => {
	await draw(<QueryControls {...{ categoriesList, selectedCategoryId: 2 }} {...handlers} />);
	expect(page.innerText).toMatch(/Category\s+Fish & chips/);
	await press(browser.getByText('Category'));
	const [, ...options] = browser.getByText(/Recipes|Fish|News|All/).elements();
	expect(options.map(({ textContent }) => textContent)).toEqual([
		'All',
		'News',
		'\u00A0\u00A0\u00A0Fish & chips',
		'\u00A0\u00A0\u00A0\u00A0\u00A0\u00A0Recipes',
	]);
	await press(browser.getByText('All'));
	expect(calls).toEqual([['category', '']]);
});

it('shows what is handled, with 1 to 100 items unless told otherwise', async () => {
	await draw(<QueryControls numberOfItems={5} onNumberOfItemsChange={handler('number')} />);
	expect(page.innerText).not.toMatch(/Order by|Category/);
	const { min, max, value } = browser
		.getByTestId('Slider Number of items')
		.element() as HTMLInputElement;
	expect([min, max, value]).toEqual(['1', '100', '5']);
});
