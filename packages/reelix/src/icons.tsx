import { Path, SVG } from '@veltrane/drawing';

export const ReelixIcon = (
	<SVG width={29} height={21} viewBox="0 0 29 21" fill="currentColor">
		<Path
			fillRule="evenodd"
			clipRule="evenodd"
			d="M4 0h21a4 4 0 0 1 4 4v13a4 4 0 0 1-4 4H4a4 4 0 0 1-4-4V4a4 4 0 0 1 4-4zm8 6v9l7.5-4.5zM3 4v3h3V4zm0 5v3h3V9zm0 5v3h3v-3zM23 4v3h3V4zm0 5v3h3V9zm0 5v3h3v-3z"
		/>
	</SVG>
);

export const retryIcon = (
	<SVG viewBox="0 0 24 24">
		<Path d="M12 4a8 8 0 1 0 7.75 10h-2.09A6 6 0 1 1 16.2 7.7L14 10h6V4l-2.37 2.32A8 8 0 0 0 12 4z" />
		<Path d="M0 0h24v24H0z" fill="none" />
	</SVG>
);
