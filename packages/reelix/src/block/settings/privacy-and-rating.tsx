import { PanelBody, SelectControl, SubSheetRow, ToggleControl } from '@veltrane/components';
import { __, _x } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import {
	DOMAIN,
	VIDEO_PRIVACY,
	VIDEO_RATING_G,
	VIDEO_RATING_PG_13,
	VIDEO_RATING_R_17,
} from '../../constants';
import { isPrivateAt } from '../../service/fields';
import { VideoNotOwnedNotice } from './not-owned-notice';
import type { PanelProps } from './panel-props';

interface PrivacyProps extends PanelProps {
	privateEnabledForSite?: boolean;
	videoBelongToSite: boolean;
}

const getRatings = () => [
	{ value: VIDEO_RATING_G, label: _x('G', 'Video rating for "General Audiences".', DOMAIN) },
	{
		value: VIDEO_RATING_PG_13,
		label: _x(
			'PG-13',
			'Video rating for "Parental Guidance", unsuitable for children under 13.',
			DOMAIN,
		),
	},
	{
		value: VIDEO_RATING_R_17,
		label: _x('R', 'Video rating for "Restricted", not recommended for children under 17.', DOMAIN),
	},
];

const getPrivacyLevels = (isSitePrivate?: boolean) => [
	{
		value: String(VIDEO_PRIVACY.SITE_DEFAULT),
		label: isSitePrivate
			? _x('Site Default (Private)', 'Reelix privacy setting', DOMAIN)
			: _x('Site Default (Public)', 'Reelix privacy setting', DOMAIN),
	},
	{ value: String(VIDEO_PRIVACY.PUBLIC), label: _x('Public', 'Reelix privacy setting', DOMAIN) },
	{ value: String(VIDEO_PRIVACY.PRIVATE), label: _x('Private', 'Reelix privacy setting', DOMAIN) },
];

export const PrivacyAndRatingPanel = (props: PrivacyProps): ReactNode => (
	<SubSheetRow leftAlign label={__('Privacy and Rating', DOMAIN)}>
		<PrivacyAndRatingSettings {...props} />
	</SubSheetRow>
);

function PrivacyAndRatingSettings(props: PrivacyProps): ReactNode {
	const { attributes, setAttributes, privateEnabledForSite } = props;
	const disabled = !props.videoBelongToSite;
	return (
		<PanelBody>
			<SelectControl
				label={_x('Rating', 'The age rating for this video.', DOMAIN)}
				value={attributes.rating ?? ''}
				options={getRatings()}
				disabled={disabled}
				onChange={(rating) => setAttributes({ rating })}
			/>
			<SelectControl
				label={__('Privacy', DOMAIN)}
				value={String(attributes.privacySetting)}
				options={getPrivacyLevels(privateEnabledForSite)}
				disabled={disabled}
				onChange={(level) =>
					setAttributes({
						privacySetting: Number(level),
						isPrivate: isPrivateAt(Number(level), privateEnabledForSite),
					})
				}
			/>
			<ToggleControl
				label={__('Allow download', DOMAIN)}
				checked={attributes.allowDownload}
				disabled={disabled}
				onChange={(allowDownload) => setAttributes({ allowDownload })}
			/>
			<ToggleControl
				label={__('Show video sharing menu', DOMAIN)}
				help={__('Gives viewers the option to share the video link and HTML embed code', DOMAIN)}
				checked={attributes.displayEmbed}
				disabled={disabled}
				onChange={(displayEmbed) => setAttributes({ displayEmbed })}
			/>
			{disabled && <VideoNotOwnedNotice />}
		</PanelBody>
	);
}
