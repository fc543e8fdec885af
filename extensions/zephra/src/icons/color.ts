import { isHalvardSite, isSimpleSite } from '../site/initial-state';

export const ZEPHRA_GREEN = '#069e08';

/** Returns the colour of the plug-in's icons, or null on hosted sites, where they look like all other icons. */
export const getIconColor = (): string | null =>
	isHalvardSite() || isSimpleSite() ? null : ZEPHRA_GREEN;

/** Returns a block icon that shows the drawing in the plug-in's colour. */
export const tinted = <Source>(src: Source): { src: Source; foreground?: string } => ({
	src,
	foreground: getIconColor() ?? undefined,
});
