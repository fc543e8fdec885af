// What media blocks in other packages are built from.
export { CaptionedMedia } from './captioned-media';
export { embedPage } from './page-embed';
export { ReplaceButton } from './replace-button';
export { useIsJustInserted } from './selection';
export { VideoFrame } from './video-frame';
export { VideoPanel } from './video-panel';
export { VideoLayout } from './video-layout';
