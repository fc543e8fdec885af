import type { IconSource } from '@veltrane/components';
import { type MediaOption, mediaSources } from '@veltrane/host';
import { __ } from '@veltrane/i18n';
import { capturePhoto, captureVideo, globe, image, mobile, veltrane } from '@veltrane/icons';
import { isValidElement } from 'react';
import {
	MEDIA_TYPE_ANY,
	MEDIA_TYPE_AUDIO,
	MEDIA_TYPE_IMAGE,
	MEDIA_TYPE_VIDEO,
} from './media-types';

/** The id of the media source for which the editor itself asks the user for a URL. */
export const URL_SOURCE = 'URL';

export interface MediaSourceOption {
	/** The id by which the host knows the source. */
	id: string;
	/**
	 * Identifies the option in the list. Photos and videos from the camera have the same `id` but different
	 * values.
	 */
	value: string;
	label: string;
	/** The types of media that the source offers. */
	types: readonly string[];
	icon: IconSource;
}

interface SourceFilter {
	allowedTypes: readonly string[];
	/** Further sources that only this host has. They are offered for all types of media. */
	hostOptions?: readonly MediaOption[];
	takesURL?: boolean;
	onlyMediaLibrary?: boolean;
	/** Whether the host can add audio files from its sources. */
	isAudioUploadEnabled?: boolean;
}

/** Whether an icon from the host can be rendered. Some hosts send a record that is no icon. */
const isIcon = (icon: unknown): icon is IconSource =>
	typeof icon === 'string' || typeof icon === 'function' || isValidElement(icon);

/** Returns the sources of the allowed types of media, in the order in which they are listed. */
export function getMediaOptionsItems({
	allowedTypes,
	hostOptions = [],
	takesURL = false,
	onlyMediaLibrary = false,
	isAudioUploadEnabled = false,
}: SourceFilter): MediaSourceOption[] {
	const { deviceCamera, deviceLibrary, siteMediaLibrary } = mediaSources;
	const sources: MediaSourceOption[] = [
		{
			id: deviceLibrary,
			value: deviceLibrary,
			label: __('Choose from device'),
			types: [MEDIA_TYPE_IMAGE, MEDIA_TYPE_VIDEO],
			icon: image,
		},
		{
			id: deviceCamera,
			value: `${deviceCamera}-IMAGE`,
			label: __('Take a Photo'),
			types: [MEDIA_TYPE_IMAGE],
			icon: capturePhoto,
		},
		{
			id: deviceCamera,
			value: deviceCamera,
			label: __('Take a Video'),
			types: [MEDIA_TYPE_VIDEO],
			icon: captureVideo,
		},
		{
			id: siteMediaLibrary,
			value: siteMediaLibrary,
			label: __('Veltrane Media Library'),
			types: [MEDIA_TYPE_IMAGE, MEDIA_TYPE_VIDEO, MEDIA_TYPE_AUDIO, MEDIA_TYPE_ANY],
			icon: veltrane,
		},
		...(takesURL
			? [
					{
						id: URL_SOURCE,
						value: URL_SOURCE,
						label: __('Insert from URL'),
						types: [MEDIA_TYPE_AUDIO, MEDIA_TYPE_IMAGE, MEDIA_TYPE_VIDEO],
						icon: globe,
					},
				]
			: []),
		...hostOptions.map(({ value, label, icon }) => ({
			id: value,
			value,
			label,
			types: allowedTypes,
			icon: isIcon(icon) ? icon : mobile,
		})),
	];
	if (onlyMediaLibrary) {
		return sources.filter(({ id }) => id === siteMediaLibrary);
	}
	const isForAudio = allowedTypes.length > 0 && allowedTypes.every((type) => type === 'audio');
	return sources.filter(
		({ id, types }) =>
			allowedTypes.some((type) => types.includes(type)) &&
			(!isForAudio || isAudioUploadEnabled || id === URL_SOURCE),
	);
}
