import { SandBox, type SandBoxProps } from '@veltrane/components';
import { type ReactNode, memo, useMemo } from 'react';
import { FOLLOW_FRAME_HEIGHT, revealFrame } from './page';

/** Shows content from a site of the platform, whose frame reports its own height. */
export const VtEmbedFramePreview = memo(function VtEmbedFramePreview({
	html = '',
	...props
}: SandBoxProps): ReactNode {
	const revealed = useMemo(() => revealFrame(html), [html]);
	return <SandBox {...props} html={revealed} customJS={FOLLOW_FRAME_HEIGHT} />;
});
