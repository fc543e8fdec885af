import {
	Button,
	type ButtonProps,
	Dropdown,
	Menu,
	MenuGroup,
	MenuItem,
	__experimentalTruncate as Truncate,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { check } from '@veltrane/icons';
import { type ReactNode, useEffect, useRef } from 'react';
import { type MediaChoice, useMediaSources } from './use-media-sources';
import './media.css';

type MediaReplaceFlowProps = MediaChoice & {
	/** The content of the button. */
	name?: ReactNode;
	variant?: ButtonProps['variant'];
	/** The address of the present picture, video or other file. */
	mediaURL?: string;
	useFeaturedImage?: boolean;
	/** Additional items for the menu. */
	children?: ReactNode | ((menu: { onClose: () => void }) => ReactNode);
};

/** A button with a menu, from which the user replaces a block's media. */
export function MediaReplaceFlow(props: MediaReplaceFlowProps) {
	const {
		name = __('Replace'),
		variant,
		mediaURL,
		useFeaturedImage: isFeatured,
		onToggleFeaturedImage,
		children,
	} = props;
	const { canUpload, isLibraryOpen, dialogs, openFiles, openLibrary } = useMediaSources(props);
	const toggle = useRef<HTMLButtonElement>(null);
	// When the library closes, the focus can't return to the menu item that opened it, as the menu is closed.
	// The button gets the focus instead.
	useEffect(() => (isLibraryOpen ? () => toggle.current?.focus() : undefined), [isLibraryOpen]);
	return (
		<>
			<Dropdown
				className="block-editor-media-replace-flow"
				renderToggle={({ isOpen, onToggle }) => (
					<Button
						ref={toggle}
						variant={variant}
						aria-haspopup="menu"
						aria-expanded={isOpen}
						onClick={onToggle}
					>
						{name}
					</Button>
				)}
				renderContent={({ onClose }) => {
					const closing = (act: () => void) => () => {
						onClose();
						act();
					};
					return (
						<>
							<Menu label={__('Media')}>
								<MenuGroup>
									<MenuItem onClick={closing(openLibrary)}>{__('Open Media Library')}</MenuItem>
									{canUpload && <MenuItem onClick={closing(openFiles)}>{__('Upload')}</MenuItem>}
									{onToggleFeaturedImage && (
										<MenuItem
											role="menuitemcheckbox"
											isSelected={isFeatured}
											icon={isFeatured ? check : undefined}
											onClick={closing(onToggleFeaturedImage)}
										>
											{__('Use featured image')}
										</MenuItem>
									)}
									{typeof children === 'function' ? children({ onClose }) : children}
								</MenuGroup>
							</Menu>
							{mediaURL && (
								<div className="block-editor-media-replace-flow__url">
									{__('Current media URL:')}
									<Truncate>{mediaURL}</Truncate>
								</div>
							)}
						</>
					);
				}}
			/>
			{dialogs}
		</>
	);
}
