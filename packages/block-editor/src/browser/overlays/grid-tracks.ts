/** A column or a row, in pixels from the start of its grid. */
export interface GridTrack {
	start: number;
	end: number;
}

/** The tracks of a computed template, such as "100px 50px". */
export function getGridTracks(template: string, gap: number): GridTrack[] {
	const tracks: GridTrack[] = [];
	for (const size of template.split(' ')) {
		const start = tracks.length > 0 ? tracks.at(-1)!.end + gap : 0;
		tracks.push({ start, end: start + parseFloat(size) });
	}
	return tracks;
}

/** Of two that are as near, the earlier. */
function getNearest(tracks: readonly GridTrack[], edge: keyof GridTrack, place: number): number {
	const distances = tracks.map((track) => Math.abs(track[edge] - place));
	return distances.indexOf(Math.min(...distances));
}

/** How many tracks a stretch takes when each of its edges snaps to the nearest; one at least. */
export const getSpan = (tracks: readonly GridTrack[], { start, end }: GridTrack): number =>
	Math.max(1, getNearest(tracks, 'end', end) - getNearest(tracks, 'start', start) + 1);
