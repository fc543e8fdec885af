import { expect, it } from 'vitest';
import {
	type Publishing,
	getPublishLabel,
	getPublishStatus,
	isPublishDisabled,
	isStillMeant,
} from './rules';

const draft = {
	canPublish: true,
	isSaveable: true,
	isPublishable: true,
	postStatus: 'draft',
} as Publishing;

it.each<[Partial<Publishing>, string, string]>([
	[{}, 'Publish', 'publish'],
	[{ isPublishing: true, isSaving: true }, 'Publishing…', 'publish'],
	[{ isBeingScheduled: true }, 'Schedule', 'future'],
	[{ isBeingScheduled: true, postStatus: 'future' }, 'Save', 'future'],
	[{ postStatus: 'future' }, 'Publish', 'publish'],
	[{ postStatus: 'future', postStatusHasChanged: true }, 'Publish', 'publish'],
	[{ isPublished: true, isSaving: true }, 'Saving…', 'publish'],
	[{ isPublished: true }, 'Save', 'publish'],
	[{ isPublished: true, isPrivate: true, postStatus: 'private' }, 'Save', 'private'],
	// The status is "future", but no date in the future was chosen.
	[
		{ isPublished: true, isPrivate: true, postStatus: 'future', postStatusHasChanged: true },
		'Save',
		'future',
	],
	[{ canPublish: false, isBeingScheduled: true }, 'Submit for Review', 'pending'],
	[{ postStatus: 'pending', postStatusHasChanged: true }, 'Save', 'pending'],
	[{ hasNonPostEntityChanges: true }, 'Publish', 'publish'],
])('%o reads %s and saves %s', (post, label, status) => {
	expect([
		getPublishLabel({ ...draft, ...post }, false),
		getPublishStatus({ ...draft, ...post }),
	]).toEqual([label, status]);
});

it('is off for a post with nothing to publish, unless other records wait', () => {
	const isOff = (post: Partial<Publishing>, options = {}) =>
		Boolean(isPublishDisabled({ ...draft, ...post }, options));
	expect([
		isOff({ isPublishable: false }),
		isOff({ isPostSavingLocked: true }),
		isOff({ isPublished: true }, { isToggle: true }),
	]).toEqual([true, true, true]);
	expect([
		isOff({ isPublishable: false }, { forceIsDirty: true }),
		isOff({ isPublishable: false, hasNonPostEntityChanges: true }),
	]).toEqual([false, false]);
});

it.each<
	[string, Partial<Publishing>, Partial<Publishing>, isMeant: [now: boolean, checks: boolean]]
>([
	['has no changes', {}, {}, [true, true]],
	['is left out', { isDirty: true }, { isDirty: true }, [false, false]],
	['is written on and left out', {}, { isDirty: true }, [false, false]],
	['may have been left out before it was saved', { isDirty: true }, {}, [false, true]],
	['was being saved', { isDirty: true, isSaving: true }, {}, [false, true]],
	['is out already', {}, { isPublishable: false, isPublished: true }, [false, false]],
	['is locked', {}, { isPostSavingLocked: true }, [false, true]],
	['gives way to another', {}, { id: 2 }, [false, false]],
])(
	'goes on with a press, once other records are saved, where the post %s',
	(_what, pressed, now, isMeant) => {
		const decide = (isToggle: boolean) =>
			isStillMeant({ ...draft, ...pressed }, { ...draft, ...now }, { isToggle });
		expect([decide(false), decide(true)]).toEqual(isMeant);
	},
);
