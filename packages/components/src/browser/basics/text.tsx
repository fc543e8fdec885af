import { __ } from '@veltrane/i18n';
import { external } from '@veltrane/icons';
import { clsx } from 'clsx';
import type { ComponentProps } from 'react';
import { type BoxProps, View, box } from '../layout/box';
import { Icon } from './icon';

/** Content that is only for screen readers. */
export const VisuallyHidden = box('components-visually-hidden', 'span');

/** A single line of text that ends in an ellipsis if it doesn't fit. */
export const Truncate = box('components-truncate', 'span');

export const Text = ({ variant, className, ...props }: BoxProps & { variant?: 'muted' }) => (
	<View
		as="span"
		{...props}
		className={clsx('components-text', variant && 'is-muted', className)}
	/>
);

export const Heading = ({ level = 2, className, ...props }: BoxProps & { level?: number }) => (
	<View as={`h${level as 2}`} {...props} className={clsx('components-heading', className)} />
);

/** A link that opens in a new tab, and tells screen readers so. */
export const ExternalLink = ({ children, className, ...props }: ComponentProps<'a'>) => (
	<a
		target="_blank"
		rel="external noreferrer noopener"
		{...props}
		className={clsx('components-external-link', className)}
	>
		{children}
		<VisuallyHidden>
			{/* translators: accessibility text */ __('(opens in a new tab)')}
		</VisuallyHidden>
		<Icon icon={external} size={16} />
	</a>
);
