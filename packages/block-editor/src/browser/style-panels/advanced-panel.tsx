import {
	Notice,
	TextareaControl,
	__experimentalVStack as VStack,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { useState } from 'react';
import { transformStyles } from '../styles/transform-styles';
import type { PanelProps } from './panel';

const check = (css: string) => transformStyles([{ css }], '.for-validation-only')[0];

/**
 * A text area for custom CSS. All typed text is stored, and invalid CSS is reported when the user leaves the
 * field.
 *
 * @public
 */
export function AdvancedPanel({
	value,
	inheritedValue = value,
	onChange,
}: Pick<PanelProps, 'value' | 'inheritedValue' | 'onChange'>) {
	const [hasError, setHasError] = useState(false);
	function edit(css: string): void {
		onChange({ ...value, css });
		if (hasError && check(css)) setHasError(false);
	}
	return (
		<VStack spacing={3}>
			{hasError && (
				<Notice status="error" onRemove={() => setHasError(false)}>
					{__('There is an error with your CSS structure.')}
				</Notice>
			)}
			<TextareaControl
				label={__('Additional CSS')}
				className="block-editor-global-styles-advanced-panel__custom-css-input"
				dir="ltr"
				spellCheck={false}
				value={inheritedValue?.css ?? ''}
				onChange={edit}
				onBlur={({ target }) => setHasError(check(target.value) === null)}
			/>
		</VStack>
	);
}
