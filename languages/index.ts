import { domain as editor } from './default/translations';
import { domain as layoutGrid } from './layout-grid/translations';
import { createDomainLookup } from './lookup';
import { domain as zephra } from './zephra/translations';
import { domain as reelix } from './zephra-reelix-pkg/translations';

export { createLookup } from './lookup';
export type { GetTranslation, LocaleCode, TranslationCatalogue } from './lookup';

/** The editor's own texts: the domain "default". */
export const getTranslation = createDomainLookup(editor);

/** The texts of the platform plug-in's blocks: the domain "zephra". */
export const getZephraTranslation = createDomainLookup(zephra);

/** The texts of the layout grid block: the domain "layout-grid". */
export const getLayoutGridTranslation = createDomainLookup(layoutGrid);

/** The texts of the hosted video block: the domain "zephra-reelix-pkg". */
export const getReelixTranslation = createDomainLookup(reelix);
