import { type Picture, footer, header, sidebar, symbolFilled } from '@veltrane/icons';

/** The picture that a site means by the name of an area's icon. */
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
