/**
 * What a page says about sharing records between editors; a phone says nothing. Whoever shares writes with the rights
 * of all others, so only people of equal rights may.
 */
const page = globalThis as { __experimentalEnableSync?: boolean; IS_TESSARO_PLUGIN?: boolean };

export const isSyncWanted = (): boolean => Boolean(page.__experimentalEnableSync);

/** Only the plug-in's build can share what is edited. */
export const isSyncOn = (): boolean => isSyncWanted() && Boolean(page.IS_TESSARO_PLUGIN);
