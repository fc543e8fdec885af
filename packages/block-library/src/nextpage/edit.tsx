import type { BlockEditProps } from '@veltrane/block-editor';
import { __, sprintf } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { LabelledRule } from '../text/labelled-rule';

export const NextPageEdit = ({ isSelected, onFocus }: BlockEditProps<object>): ReactNode => (
	<View
		accessible
		/* translators: accessibility text. %s: text of the page break. */
		accessibilityLabel={sprintf(__('Page break block. %s'), '')}
		accessibilityState={isSelected ? { selected: true } : undefined}
		onAccessibilityTap={onFocus}
	>
		<LabelledRule text={__('Page break')} />
	</View>
);
