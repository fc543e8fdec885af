// Reads the information about the site. All functions also work if no information has been stored.
import { readGlobal } from './globals';

export const ZEPHRA_DATA_PATH = 'Zephra_Editor_Initial_State';

export interface ZephraData {
	/** The blocks by slug, or by full name if they belong to another namespace. */
	available_blocks?: Readonly<
		Record<string, { available?: boolean; unavailable_reason?: string; details?: unknown[] }>
	>;
	zephra?: {
		is_active?: boolean;
		is_private_site?: boolean;
		is_coming_soon?: boolean;
		is_current_user_connected?: boolean;
		is_offline_mode?: boolean;
	};
	siteFragment?: string | null;
	tracksUserData?: object | null;
	vtnetBlogId?: number;
	blocks_variation?: string;
	modules?: Readonly<Record<string, { activated?: boolean }>>;
}

export type Availability =
	| { available: true }
	| { available: false; details: unknown[]; unavailableReason: string };

export const getZephraData = (): ZephraData | null =>
	readGlobal<ZephraData>(ZEPHRA_DATA_PATH) ?? null;

const flag = (name: keyof NonNullable<ZephraData['zephra']>) => (): boolean =>
	Boolean(getZephraData()?.zephra?.[name]);

export const isZephraEnabled = flag('is_active');
export const isPrivateSite = flag('is_private_site');
/** @public */
export const isComingSoon = flag('is_coming_soon');
/** @public */
export const isCurrentUserConnected = flag('is_current_user_connected');
export const isOfflineModeEnabled = flag('is_offline_mode');

export const isHalvardSite = (): boolean => readGlobal('_currentSiteType') === 'halvard';
export const isSimpleSite = (): boolean => readGlobal('_currentSiteType') === 'simple';

/** @public */
export const getSiteFragment = (): string | null => getZephraData()?.siteFragment || null;

/** @public */
export const getZephraBlocksVariation = (): string =>
	getZephraData()?.blocks_variation ?? 'production';

/** Returns whether the site offers an extension and, if it doesn't, the reason. */
export function getZephraExtensionAvailability(slug: string): Availability {
	const entry = getZephraData()?.available_blocks?.[slug];
	return entry?.available
		? { available: true }
		: {
				available: false,
				details: entry?.details ?? [],
				unavailableReason: entry?.unavailable_reason ?? 'unknown',
			};
}
