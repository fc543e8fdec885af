/** The text domain for the translations of the block's views. */
export const DOMAIN = 'zephra-reelix-pkg';

export const VIDEO_PRIVACY_LEVEL_PUBLIC = 'public';
export const VIDEO_PRIVACY_LEVEL_PRIVATE = 'private';
export const VIDEO_PRIVACY_LEVEL_SITE_DEFAULT = 'site-default';

/** The privacy levels. Posts and the service store a level as its index in this list. @public */
export const VIDEO_PRIVACY_LEVELS = [
	VIDEO_PRIVACY_LEVEL_PUBLIC,
	VIDEO_PRIVACY_LEVEL_PRIVATE,
	VIDEO_PRIVACY_LEVEL_SITE_DEFAULT,
] as const;
export const VIDEO_PRIVACY = { PUBLIC: 0, PRIVATE: 1, SITE_DEFAULT: 2 } as const;

export const VIDEO_RATING_G = 'G';
export const VIDEO_RATING_PG_13 = 'PG-13';
export const VIDEO_RATING_R_17 = 'R-17';

/** @public */
export const VIDEO_EXTENSIONS = ['ogv', 'mp4', 'mov', 'wmv', 'avi', 'mpg', '3gp', '3g2', 'm4v'];

export const REELIX_VIDEO_ALLOWED_MEDIA_TYPES = ['video'];
/** @public */
export const VIDEO_POSTER_ALLOWED_MEDIA_TYPES = ['image'];
