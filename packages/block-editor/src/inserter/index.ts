export { ButtonBlockAppender } from './button-block-appender';
export { InserterButton } from './grid/inserter-button';
export { Inserter } from './inserter';
export { createItemBlocks, useInserterBlockItems } from './menu/menu-items';
export { searchBlockItems } from './search/search-items';
