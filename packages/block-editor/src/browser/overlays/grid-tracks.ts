/** A column or row of a grid. Its edges are measured in pixels from the start of the grid. */
export interface GridTrack {
	start: number;
	end: number;
}

/** Returns the tracks of a computed grid template, such as "100px 50px". */
export function getGridTracks(template: string, gap: number): GridTrack[] {
	const tracks: GridTrack[] = [];
	for (const size of template.split(' ')) {
		const start = tracks.length > 0 ? tracks.at(-1)!.end + gap : 0;
		tracks.push({ start, end: start + parseFloat(size) });
	}
	return tracks;
}

/**
 * Returns the index of the track whose edge is nearest to a position. Of two equally near tracks, the first
 * one counts.
 */
function getNearest(tracks: readonly GridTrack[], edge: keyof GridTrack, place: number): number {
	const distances = tracks.map((track) => Math.abs(track[edge] - place));
	return distances.indexOf(Math.min(...distances));
}

/** Returns how many tracks a range covers when both of its ends snap to the nearest track; at least one. */
export const getSpan = (tracks: readonly GridTrack[], { start, end }: GridTrack): number =>
	Math.max(1, getNearest(tracks, 'end', end) - getNearest(tracks, 'start', start) + 1);
