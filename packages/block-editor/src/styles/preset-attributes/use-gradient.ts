/*
 * Reads and sets the gradient of the block that the edit context names. The block keeps it in two
 * attributes, one for a preset's slug and one for a custom value; the hook reads both from the
 * store and resolves the slug against the presets that the block may refer to. The setter goes the
 * other way, from a value to a slug where a preset has that value.
 */
import type { BlockAttributeValues } from '@veltrane/blocks';
import { createProvider, useEvent } from '@veltrane/compose';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { useBlockEditContext } from '../../edit-context';
import { store } from '../../store';
import { getGradientClass } from '../supports/presets/class-names';
import { getGradientSlugByValue, getGradientValueBySlug } from '../supports/presets/find';
import { useGradients } from './use-presets';

interface GradientKeys {
	gradientAttribute?: string;
	customGradientAttribute?: string;
}

/** Returns the current block's gradient and a setter for it. */
export function useGradient({
	gradientAttribute = 'gradient',
	customGradientAttribute = 'customGradient',
}: GradientKeys = {}) {
	const { clientId = '' } = useBlockEditContext();
	const gradients = useGradients();
	const { slug, custom } = useSelect(
		(select): { slug?: string; custom?: string } => {
			// A block that the store doesn't know has neither a slug nor a custom value.
			const attributes: BlockAttributeValues = select(store).getBlockAttributes(clientId) ?? {};
			return {
				slug: attributes[gradientAttribute],
				custom: attributes[customGradientAttribute],
			};
		},
		[clientId, gradientAttribute, customGradientAttribute],
	);
	const { updateBlockAttributes } = useDispatch(store);
	const setGradient = useEvent((value?: string) => {
		const found = getGradientSlugByValue(gradients, value);
		// Both attributes change in one update, so the block doesn't hold a slug and a custom
		// value at once.
		updateBlockAttributes(clientId, {
			[gradientAttribute]: found,
			[customGradientAttribute]: found ? undefined : value,
		});
	});
	// The slug wins if both attributes are filled, and the class depends on the slug alone.
	return {
		gradientClass: getGradientClass(slug),
		gradientValue: slug ? getGradientValueBySlug(gradients, slug) : custom,
		setGradient,
	};
}

/** Passes the current block's gradient to a view, as the prop `gradientValue`. */
export const withGradient = createProvider(
	() => ({ gradientValue: useGradient().gradientValue }),
	'withGradient',
);
