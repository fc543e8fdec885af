import { isHalvardSite, isSimpleSite } from '../site/initial-state';

export const ZEPHRA_GREEN = '#069e08';

/** The colour of the plug-in's icons; on hosted sites they look like all others. */
export const getIconColor = (): string | null =>
	isHalvardSite() || isSimpleSite() ? null : ZEPHRA_GREEN;

/** A drawing as the icon of a block, in the plug-in's colour. */
export const tinted = <Source>(src: Source): { src: Source; foreground?: string } => ({
	src,
	foreground: getIconColor() ?? undefined,
});
