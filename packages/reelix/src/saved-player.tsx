// What the saved forms of both blocks have in common.
import { RawHTML } from '@veltrane/markup';
import type { CSSProperties, ReactNode } from 'react';

/** A site finds the player's address by its standing on a line of its own. */
export const onOwnLine = (url: string): string => `\n${url}\n`;

export const getWidthStyle = (maxWidth: string | undefined): CSSProperties | undefined =>
	maxWidth && maxWidth !== '100%' ? { maxWidth, margin: 'auto' } : undefined;

export const saveCaption = (caption: string | undefined): ReactNode =>
	Boolean(caption?.length) && (
		<figcaption>
			<RawHTML>{caption}</RawHTML>
		</figcaption>
	);
