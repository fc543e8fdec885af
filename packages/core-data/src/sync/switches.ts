/**
 * What a page says about sharing records between editors; a phone says nothing. Whoever shares a record writes with the
 * rights of all others, so only people with equal rights may share.
 */
const page = globalThis as { __experimentalEnableSync?: boolean; IS_TESSARO_PLUGIN?: boolean };

export const isSyncWanted = (): boolean => Boolean(page.__experimentalEnableSync);

/** Whether edits are shared: only the plug-in's build can do so. */
export const isSyncOn = (): boolean => isSyncWanted() && Boolean(page.IS_TESSARO_PLUGIN);
