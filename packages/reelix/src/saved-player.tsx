// The markup that both video blocks save.
import { RawHTML } from '@veltrane/markup';
import type { CSSProperties, ReactNode } from 'react';

/** Puts the player's address on a line of its own, which is how the site finds the address. */
export const onOwnLine = (url: string): string => `\n${url}\n`;

export const getWidthStyle = (maxWidth: string | undefined): CSSProperties | undefined =>
	maxWidth && maxWidth !== '100%' ? { maxWidth, margin: 'auto' } : undefined;

export const saveCaption = (caption: string | undefined): ReactNode =>
	Boolean(caption?.length) && (
		<figcaption>
			<RawHTML>{caption}</RawHTML>
		</figcaption>
	);
