import type { BlockAttributeValues } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { LabelledRule } from '../labelled-rule';

export const MoreEdit = ({
	attributes: { customText },
}: {
	attributes: BlockAttributeValues;
}): ReactNode => <LabelledRule text={customText || __('Read more')} />;
