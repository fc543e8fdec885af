import { EMPTY_OBJECT } from '@veltrane/data';
import { deprecated } from '@veltrane/deprecated';
import type { EntityRecord, RecordKey } from '../entities/types';
import type { State } from '../state';
import { getEntityRecord } from './records';

export const getCurrentTheme = (state: State): EntityRecord | null | undefined =>
	state.currentTheme ? getEntityRecord(state, 'root', 'theme', state.currentTheme) : null;

export const getThemeSupports = (state: State): EntityRecord =>
	getCurrentTheme(state)?.theme_supports ?? EMPTY_OBJECT;

export const __experimentalGetCurrentGlobalStylesId = (state: State): RecordKey | undefined =>
	state.currentGlobalStylesId;

export function __experimentalGetCurrentThemeBaseGlobalStyles(
	state: State,
): EntityRecord | null | undefined {
	const theme = getCurrentTheme(state);
	return theme ? state.themeBaseGlobalStyles[theme.stylesheet] : null;
}

export function __experimentalGetCurrentThemeGlobalStylesVariations(
	state: State,
): readonly EntityRecord[] | null | undefined {
	const theme = getCurrentTheme(state);
	return theme ? state.themeGlobalStyleVariations[theme.stylesheet] : null;
}

export function getCurrentThemeGlobalStylesRevisions(
	state: State,
): readonly EntityRecord[] | null | undefined {
	deprecated("select( 'core' ).getCurrentThemeGlobalStylesRevisions()", {
		since: '6.5.0',
		// oxlint-disable-next-line no-template-curly-in-string -- whoever reads it fills in the key
		alternative: "select( 'core' ).getRevisions( 'root', 'globalStyles', ${ recordKey } )",
	});
	const id = __experimentalGetCurrentGlobalStylesId(state);
	return id ? state.themeGlobalStyleRevisions[id] : null;
}
