/**
 * A picture of a sunrise for the examples of blocks. The address contains the whole drawing, so that the
 * picture needs no network.
 */
export const SAMPLE_PICTURE =
	'data:image/svg+xml,%3Csvg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 3"%3E%3Cpath fill="%23f6c68b" d="M0 0h4v3H0z"/%3E%3Cpath fill="%23fff3d6" d="M1.5 1.5a.5.5 0 0 1 1 0z"/%3E%3Cpath fill="%232b6c8f" d="M0 1.5h4V3H0z"/%3E%3C/svg%3E';
