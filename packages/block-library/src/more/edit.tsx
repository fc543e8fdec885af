import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { LabelledRule } from '../text/labelled-rule';
import type { MoreAttributes } from './index';

export const MoreEdit = ({
	attributes: { customText },
}: {
	attributes: MoreAttributes;
}): ReactNode => <LabelledRule text={customText || __('Read more')} />;
