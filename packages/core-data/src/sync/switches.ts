/**
 * The variables by which a page decides whether records are shared between editors. On a phone, they aren't
 * set. Everybody who shares a record can write with the rights of all others, so only people with equal
 * rights may share.
 */
const page = globalThis as { __experimentalEnableSync?: boolean; IS_TESSARO_PLUGIN?: boolean };

export const isSyncWanted = (): boolean => Boolean(page.__experimentalEnableSync);

/** Whether edits are shared with other editors. This only works in the build for the plug-in. */
export const isSyncOn = (): boolean => isSyncWanted() && Boolean(page.IS_TESSARO_PLUGIN);
