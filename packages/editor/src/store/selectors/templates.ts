import type { EntityRecord } from '@veltrane/core-data';
import { EMPTY_OBJECT, createSelector } from '@veltrane/data';
import { type Picture, layout } from '@veltrane/icons';
import type { EditorSettings, TemplatePartArea, TemplateType } from '../settings';
import type { PostId, State } from '../state';
import { getTemplatePartIcon } from '../template-part-icon';

export const getCurrentTemplateId = (state: State): PostId | null | undefined => state.templateId;

export const __experimentalGetDefaultTemplateTypes = (
	state: State,
): EditorSettings['defaultTemplateTypes'] => state.editorSettings.defaultTemplateTypes;

export const __experimentalGetDefaultTemplatePartAreas = createSelector(
	(state: State): readonly TemplatePartArea<Picture>[] =>
		(state.editorSettings.defaultTemplatePartAreas ?? []).map((area) => ({
			...area,
			icon: getTemplatePartIcon(area.icon),
		})),
	(state) => [state.editorSettings.defaultTemplatePartAreas],
);

export const __experimentalGetDefaultTemplateType = (
	state: State,
	slug: string,
): Partial<TemplateType> =>
	Object.values(__experimentalGetDefaultTemplateTypes(state) ?? {}).find(
		(type) => type.slug === slug,
	) ?? EMPTY_OBJECT;

export interface TemplateInfo {
	title?: string;
	description?: string;
	icon?: Picture;
}

const textOf = (field: string | EntityRecord | undefined, form: string): string | undefined =>
	typeof field === 'string' ? field : field?.[form];

/**
 * Returns the title, the description and the icon of a template or a template part. If it lacks a title or a
 * description, those of its type are used.
 */
export const __experimentalGetTemplateInfo = createSelector(
	(state: State, template?: EntityRecord | false | null): TemplateInfo => {
		if (!template) {
			return EMPTY_OBJECT;
		}
		const { slug, area } = template;
		const kind = __experimentalGetDefaultTemplateType(state, slug);
		const title = textOf(template.title, 'rendered');
		const areas = __experimentalGetDefaultTemplatePartAreas(state);
		return {
			title: title && title !== slug ? title : kind.title || slug,
			description: textOf(template.description, 'raw') || kind.description,
			icon: areas.find((candidate) => candidate.area === area)?.icon ?? layout,
		};
	},
	(state) => [
		state.editorSettings.defaultTemplateTypes,
		state.editorSettings.defaultTemplatePartAreas,
	],
);
