import { createLookup } from './lookup';

export { createLookup } from './lookup';
export type { GetTranslation, LocaleCode, TranslationCatalogue } from './lookup';

/** The editor's own texts: the domain "default". */
export const getTranslation = createLookup({});

/** The texts of the platform plug-in's blocks: the domain "zephra". */
export const getZephraTranslation = createLookup({});

/** The texts of the layout grid block: the domain "layout-grid". */
export const getLayoutGridTranslation = createLookup({});

/** The texts of the hosted video block: the domain "zephra-reelix-pkg". */
export const getReelixTranslation = createLookup({});
