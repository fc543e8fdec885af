import type { BlockSettings, IconSource } from '@veltrane/blocks';
import { Path, SVG, SvgXml } from '@veltrane/drawing';
import type { ReactNode } from 'react';
import { tinted } from '../icons/color';

interface MarkupIconProps {
	xml: string;
	size?: number;
	/** The icon's colour is given either by `fill` or by `style`. */
	fill?: string;
	style?: { color?: string };
}

function MarkupIcon({ xml, size = 24, fill, style }: MarkupIconProps): ReactNode {
	const look = { width: size, height: size, fill: fill ?? style?.color };
	const outlines = Array.from(xml.matchAll(/ d="([^"]*)"/g), ([, outline]) => outline!);
	// Any other markup needs `SvgXml`, which loads some fifty modules that the block menu would wait for.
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

/** Returns the icon in a block's metadata, ready to be rendered. The metadata may contain it as SVG markup. */
export const getBlockIconComponent = ({ icon }: WithIcon): IconSource =>
	typeof icon === 'string' && icon.startsWith('<svg') ? (
		<MarkupIcon xml={icon} />
	) : (
		((icon ?? '') as IconSource)
	);

export const getBlockIconProp = (metadata: WithIcon) => tinted(getBlockIconComponent(metadata));

/** Returns the SVG markup of an icon that consists of these outlines. */
export const iconMarkup = (...outlines: string[]): string =>
	`<svg viewBox="0 0 24 24" width="24" height="24">${outlines
		.map((outline) => `<path fill-rule="evenodd" d="${outline}"/>`)
		.join('')}</svg>`;
