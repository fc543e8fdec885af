// All icons of the plug-in. At start-up, the phone loads only the logo and the icons of embeds.
export * from './embed-marks';
export * from './logo';
/** @public */
export { getIconColor } from './color';
/** @public */
export { palette, socialIconFills } from './palette';
/** @public */
export {
	CloudIcon,
	ControlBackFiveIcon,
	ControlForwardFiveIcon,
	ConversationIcon,
	DialogueIcon,
	DonationsIcon,
	flashIcon,
	formatUppercase,
	MailIcon,
	MediaLibraryIcon,
	NewsletterIcon,
	PlayIcon,
	PluginIcon,
	TranscriptIcon,
	TranscriptSpeakerIcon,
} from './pictures';
/** @public */
export {
	DescriptIcon,
	GooglePhotosIcon,
	GooglePhotosLogo,
	PexelsIcon,
	ReelixIcon,
	TavrinIcon,
	ZephraAppIcon,
	ZephraMobileAppIcon,
} from './service-marks';
