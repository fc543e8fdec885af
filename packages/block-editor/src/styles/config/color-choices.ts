// Hooks that return which colours of a block or an element the settings let the user choose.
import { useColorsPerOrigin, useGradientsPerOrigin } from './origins';
import type { SettingsTree } from './types';

type Settings = SettingsTree | undefined;

const PLAIN = ['text', 'link', 'caption'];
const WITH_GRADIENTS = ['heading', 'button', 'background'];

const offering = (...parts: string[]) =>
	function useIsOffered(settings: Settings): boolean {
		const color = settings?.color;
		const hasColors = useColorsPerOrigin(settings).length > 0 || color?.custom;
		const hasGradients = useGradientsPerOrigin(settings).length > 0 || color?.customGradient;
		return parts.some(
			(part) => color?.[part] && (hasColors || (hasGradients && WITH_GRADIENTS.includes(part))),
		);
	};

export const useHasTextPanel = offering('text');
export const useHasLinkPanel = offering('link');
export const useHasCaptionPanel = offering('caption');
export const useHasHeadingPanel = offering('heading');
export const useHasButtonPanel = offering('button');
export const useHasBackgroundPanel = offering('background');
export const useHasColorPanel = offering(...PLAIN, ...WITH_GRADIENTS);
