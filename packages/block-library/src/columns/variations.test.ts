import type { BlockVariation } from '@veltrane/blocks';
import { resetLocaleData } from '@veltrane/i18n';
import type { ReactElement } from 'react';
import { afterEach, expect, test } from 'vitest';
import { getVariations } from './variations';

const iconOf = (title: string) => {
	const { icon } = getVariations().find((variation: BlockVariation) => variation.title === title)!;
	const { children } = (icon as ReactElement<{ children: ReactElement<{ d: string }>[] }>).props;
	return children.map(({ props }) => props.d).sort();
};

afterEach(() => resetLocaleData());

test('the first column of a layout stands where lines begin', () => {
	const narrowAtRight = iconOf('66 / 33');
	expect(iconOf('33 / 66')).not.toEqual(narrowAtRight);
	resetLocaleData({ 'text direction\u0004ltr': ['rtl'] });
	expect(iconOf('33 / 66')).toEqual(narrowAtRight);
});
