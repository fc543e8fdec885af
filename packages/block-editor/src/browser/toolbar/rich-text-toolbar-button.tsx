import { Fill } from '@veltrane/components';
import { Button, type ButtonProps } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { TOOLBAR_CONTROLS } from '../../rich-text/formats/toolbar-button';

/** The button of a format in a browser's toolbar, as a menu item that is checked while the format is active. */
export const RichTextToolbarButton = ({
	isActive,
	...props
}: ButtonProps & { isActive: boolean }) => (
	<Fill name={TOOLBAR_CONTROLS}>
		<div role="menubar" aria-label={__('Format')} style={{ alignSelf: 'center' }}>
			<Button role="menuitemcheckbox" aria-checked={isActive} {...props} />
		</div>
	</Fill>
);
