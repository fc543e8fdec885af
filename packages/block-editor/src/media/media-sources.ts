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

/** The source for which the editor itself asks for an address. */
export const URL_SOURCE = 'URL';

export interface MediaSourceOption {
	/** What the host knows it by. */
	id: string;
	/** Tells photos from videos, which come from the same camera. */
	value: string;
	label: string;
	/** The media that it has. */
	types: readonly string[];
	icon: IconSource;
}

interface SourceFilter {
	allowedTypes: readonly string[];
	/** Sources that only this host has; they are for whatever the block takes. */
	hostOptions?: readonly MediaOption[];
	takesURL?: boolean;
	onlyMediaLibrary?: boolean;
	/** Whether the host lets sounds be added from its sources. */
	isAudioUploadEnabled?: boolean;
}

/** What a host has for an icon may be a record, which nothing can draw. */
const isIcon = (icon: unknown): icon is IconSource =>
	typeof icon === 'string' || typeof icon === 'function' || isValidElement(icon);

/** Where the media that a block takes can come from, in the order in which it is offered. */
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
