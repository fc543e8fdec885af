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
 * The presets that a block may refer to: those of the user, the theme and the editor, and the list that
 * applies where there is no theme. A picker offers only one of these lists, which is the setting at `path`
 * itself.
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

/** Makes a hook that returns the presets that the current block, or the block `ofBlock`, may refer to. */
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
