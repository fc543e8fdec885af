import type { BlockSettings, IconSource } from '@veltrane/blocks';
import { Path, SVG, SvgXml } from '@veltrane/drawing';
import type { ReactNode } from 'react';
import { tinted } from '../icons/color';

interface MarkupIconProps {
	xml: string;
	size?: number;
	/** Whoever draws an icon tints it by one of these. */
	fill?: string;
	style?: { color?: string };
}

function MarkupIcon({ xml, size = 24, fill, style }: MarkupIconProps): ReactNode {
	const look = { width: size, height: size, fill: fill ?? style?.color };
	const outlines = Array.from(xml.matchAll(/ d="([^"]*)"/g), ([, outline]) => outline!);
	// Reading any other markup takes half a hundred modules, which the block menu would wait for.
	return xml === iconMarkup(...outlines) ? (
		<SVG {...look} viewBox="0 0 24 24">
			{outlines.map((outline) => (
				<Path key={outline} fillRule="evenodd" d={outline} />
			))}
		</SVG>
	) : (
		<SvgXml {...look} xml={xml} />
	);
}

type WithIcon = Pick<BlockSettings, 'icon'>;

/** What draws the icon of a block's metadata, which may be written there as markup. */
export const getBlockIconComponent = ({ icon }: WithIcon): IconSource =>
	typeof icon === 'string' && icon.startsWith('<svg') ? (
		<MarkupIcon xml={icon} />
	) : (
		((icon ?? '') as IconSource)
	);

export const getBlockIconProp = (metadata: WithIcon) => tinted(getBlockIconComponent(metadata));

/** The markup of an icon that is made of these outlines. */
export const iconMarkup = (...outlines: string[]): string =>
	`<svg viewBox="0 0 24 24" width="24" height="24">${outlines
		.map((outline) => `<path fill-rule="evenodd" d="${outline}"/>`)
		.join('')}</svg>`;
