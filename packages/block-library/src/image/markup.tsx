import type { BlockAttributeValues } from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import type { ReactElement, ReactNode } from 'react';

/** A picture in its link, if it has one. */
export const linkPicture = (
	{ href, linkClass, linkTarget, rel }: BlockAttributeValues,
	picture: ReactElement,
): ReactElement =>
	href ? (
		<a className={linkClass} href={href} target={linkTarget} rel={rel || undefined}>
			{picture}
		</a>
	) : (
		picture
	);

export const captionOf = ({ caption }: BlockAttributeValues, className?: string): ReactNode =>
	caption?.length > 0 && (
		<figcaption className={className}>
			<RawHTML>{caption}</RawHTML>
		</figcaption>
	);
