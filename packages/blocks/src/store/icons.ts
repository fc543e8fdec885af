import { colord, extend } from 'colord';
import a11yPlugin from 'colord/plugins/a11y';
import namesPlugin from 'colord/plugins/names';
import { Component, isValidElement } from 'react';

import type { IconRecord, IconSource } from '../types';
import { BLOCK_ICON_DEFAULT } from './constants';
import { isPlainRecord } from './is-plain-record';

extend([a11yPlugin, namesPlugin]);

const CONTRAST_COLORS = ['#191e23', '#f8f9f9'] as const;

/** Whether the value itself is an icon: a name, an element or a component. */
export function isValidIcon(icon: unknown): icon is IconSource {
	return (
		Boolean(icon) &&
		(typeof icon === 'string' ||
			typeof icon === 'function' ||
			isValidElement(icon) ||
			icon instanceof Component)
	);
}

/**
 * Returns the icon as a record. An icon with a background also gets a readable foreground colour and a shadow
 * colour. A value that is no icon is returned unchanged.
 */
export function normalizeIconObject(icon: unknown): IconRecord {
	if (!icon) return { src: BLOCK_ICON_DEFAULT };
	if (isValidIcon(icon)) return { src: icon };
	if (!isPlainRecord(icon) || !('background' in icon)) return icon as IconRecord;

	const record = icon as unknown as IconRecord;
	const background = colord(record.background ?? '');
	const [dark, light] = CONTRAST_COLORS;
	const readable = background.contrast(light) > background.contrast(dark) ? light : dark;
	return {
		...record,
		foreground: record.foreground || readable,
		shadowColor: background.alpha(0.3).toRgbString(),
	};
}
