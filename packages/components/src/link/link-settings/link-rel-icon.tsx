import { Path, SVG } from '@veltrane/drawing';

/** The icon for the relation between the linked page and this one: a line that forks. */
export const linkRel = (
	<SVG viewBox="0 0 24 24">
		<Path d="M11.25 20v-6.7L5.6 7.7V11H4V5h6v1.5H6.7l5.3 5.4 5.3-5.4H14V5h6v6h-1.6V7.7l-5.65 5.6V20z" />
	</SVG>
);
