import type { Select } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import { useBlockEditContext } from '../../edit-context';
import { unlock } from '../../lock-unlock';
import { store } from '../../store';
import type { Selectors } from '../../store/actions/thunk';
import type { PresetColor, PresetFontSize, PresetGradient } from '../../store/settings';
import type { SpacingSize } from '../supports/presets/spacing';

interface Kinds {
	'color.palette': PresetColor;
	'color.gradients': PresetGradient;
	'typography.fontSizes': PresetFontSize;
	'spacing.spacingSizes': SpacingSize;
}

/**
 * What a post may name at a block: the user's presets, the theme's, the editor's own, and those of an editor
 * without a theme. A picker offers one of these lists alone, which is what the path by itself answers.
 */
export function getNamedPresets<Path extends keyof Kinds>(
	select: Select,
	clientId: string | null,
	path: Path,
): readonly Kinds[Path][] {
	const lists = unlock<Selectors>(select(store)).getBlockSettings(
		clientId,
		...['.custom', '.theme', '.default', ''].map((origin) => path + origin),
	) as (Kinds[Path][] | undefined)[];
	return [...new Set(lists.flatMap((list) => list ?? []))];
}

/** The same for the block around, or another one. */
const namedPresets =
	<Path extends keyof Kinds>(path: Path) =>
	(ofBlock?: string): readonly Kinds[Path][] => {
		const { clientId = null } = useBlockEditContext();
		const asking = ofBlock ?? clientId;
		return useSelect((select) => getNamedPresets(select, asking, path), [asking, path]);
	};

export const usePalette = namedPresets('color.palette');
export const useGradients = namedPresets('color.gradients');
export const useFontSizes = namedPresets('typography.fontSizes');
export const useSpacingSizes = namedPresets('spacing.spacingSizes');
