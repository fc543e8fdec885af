import { Path, SVG, type SVGProps } from '@veltrane/drawing';
import { isRTL } from '@veltrane/i18n';

/** Mirrors the arrows where the interface is read from right to left. */
const getDirection = () => isRTL() && { transform: [{ scaleX: -1 }] };

/** The icon for selecting the container of a block. */
export const NavigateUpIcon = ({ size = 24, ...props }: SVGProps & { size?: number }) => (
	<SVG width={size} height={size} viewBox="0 0 24 24" {...props} style={getDirection()}>
		<Path d="M11 5l6 6-1.4 1.4L12 8.8V18h10v2H10V8.8l-3.6 3.6L5 11z" />
	</SVG>
);

/** The icon between a container and the block inside it. */
export const SubdirectoryIcon = ({ size = 14, ...props }: SVGProps & { size?: number }) => (
	<SVG width={size} height={size} viewBox="0 0 20 20" {...props} style={getDirection()}>
		<Path d="M4 4h2v10h9.2l-2.6-2.6L14 10l5 5-5 5-1.4-1.4 2.6-2.6H4z" />
	</SVG>
);
