import { Path, SVG } from '@veltrane/drawing';

/** The chevron of a back button on iOS, which is longer and thinner than the chevrons of the icon set. */
export const backChevron = (
	<SVG viewBox="0 0 12 21">
		<Path
			d="M10.9 1.1 1.55 10.5l9.35 9.4"
			fill="none"
			stroke="currentColor"
			strokeWidth={2.2}
			strokeLinecap="round"
		/>
	</SVG>
);
