// The components from which media blocks in other packages are built.
export { CaptionedMedia } from './captioned-media';
export { ReplaceButton } from './replace-button';
export { useIsJustInserted } from './selection';
export { VideoFrame } from './video-frame';
export { VideoPanel } from './video-panel';
export { VideoLayout } from './video-layout';
