import { Fill } from '@veltrane/components';
import { Button, type ButtonProps } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { TOOLBAR_CONTROLS } from '../../rich-text/formats/toolbar-button';

/** How a format of a browser puts its button into the toolbar, as an item that is on or off. */
export const RichTextToolbarButton = ({
	isActive,
	...props
}: ButtonProps & { isActive: boolean }) => (
	<Fill name={TOOLBAR_CONTROLS}>
		<div role="menubar" aria-label={__('Format')} style={{ alignSelf: 'center' }}>
			<Button
				role="menuitemcheckbox"
				aria-checked={isActive}
				// The text keeps its focus and its selection.
				onMouseDown={(event) => event.preventDefault()}
				{...props}
			/>
		</div>
	</Fill>
);
