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
	/** What its button shows. */
	name?: ReactNode;
	variant?: ButtonProps['variant'];
	/** The address of what is in use. */
	mediaURL?: string;
	useFeaturedImage?: boolean;
	/** Further items of its menu. */
	children?: ReactNode | ((menu: { onClose: () => void }) => ReactNode);
};

/** A button whose menu leads to other media, or to more. */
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
	// The item that opened the library, and would get the focus back, has gone with its menu.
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
