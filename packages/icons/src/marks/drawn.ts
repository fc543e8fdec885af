import { box, disc, frame, hole, line } from '../shapes';

// Kinds of embedded content, each drawn on a page.
const page = frame(3, 3, 18, 18);
const bracket = (tip: number, end: number) => line(end, 9, tip, 12) + line(tip, 12, end, 15);
export const content = page + bracket(7, 10) + bracket(17, 14);
export const audio =
	page + disc(10.5, 14.75, 2.25) + line(12, 14.5, 12, 7.75) + line(12, 7.75, 15.5, 9);
export const photo = `${page}M6 17.5l4-6 2.75 3.75L15 13l3 4.5z${disc(15.5, 8.5, 1.5)}`;
export const video = `${page}M9.5 8l6.5 4-6.5 4z`;

const link = (x: number) => box(x, 8, 11, 8, 4) + hole(x + 1.75, 9.75, 7.5, 4.5, 2.25);
export const chain = link(2.5) + link(10.5);
export const mail = frame(3, 5, 18, 14) + line(5, 8, 12, 13) + line(12, 13, 19, 8);

/** The platform's logo: two sails over a hull. */
export const veltrane = 'M12.75 3L20 15.5h-7.25zM11.25 7v8.5H5zM3.5 17h17l-3 4h-11z';
/** A feather, cut out of a square. */
export const plumeo = `${box(3, 3, 18, 18, 4)}M17.5 6.5C11 6.5 8 10 8.25 14.5L6 17l1 1 2.5-2.25C14 16 17.5 13 17.5 6.5z`;
/** A cut gemstone. */
export const facetto =
	'M7.5 4.5h9L21 9.5H3zM3.5 11h4.25L10.5 19.5zM9.25 11h5.5L12 20.5zM16.25 11h4.25l-7 8.5z';
/** Waves that spread upwards from a point. */
export const ondaraWaves = `${disc(12, 15.5, 1.5)}M8.1 13.25a4.5 4.5 0 0 1 7.8 0l-1.3.75a3 3 0 0 0-5.2 0zM5.5 11.75a7.5 7.5 0 0 1 13 0l-1.3.75a6 6 0 0 0-10.4 0z`;
