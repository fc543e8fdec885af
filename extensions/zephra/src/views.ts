import { AddressEdit, ContactInfoEdit, EmailEdit, PhoneEdit } from './contact-info/edit';
import { PaywallEdit } from './paywall/edit';
import { TiledGalleryEdit } from './tiled-gallery/edit';

/**
 * The views in which blocks are edited. They are returned by functions, so that the phone loads each one when
 * it is first drawn.
 */
export const views = {
	'zephra/address': () => AddressEdit,
	'zephra/contact-info': () => ContactInfoEdit,
	'zephra/email': () => EmailEdit,
	'zephra/paywall': () => PaywallEdit,
	'zephra/phone': () => PhoneEdit,
	'zephra/tiled-gallery': () => TiledGalleryEdit,
};
