export { ContainerAppender } from './container-appender';
export type { RenderAppender } from './container-appender';
export { DefaultBlockAppender, InnerBlocksDefaultAppender } from './default-block-appender';
