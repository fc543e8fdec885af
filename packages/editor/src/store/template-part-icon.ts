import { type Picture, footer, header, sidebar, symbolFilled } from '@veltrane/icons';

/** Returns the icon for the name that a site gives for it. */
export function getTemplatePartIcon(iconName: string): Picture {
	switch (iconName) {
		case 'header':
			return header;
		case 'footer':
			return footer;
		case 'sidebar':
			return sidebar;
		default:
			return symbolFilled;
	}
}
