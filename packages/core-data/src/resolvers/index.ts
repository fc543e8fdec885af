export {
	getEditedEntityRecord,
	getEntityRecord,
	getEntityRecords,
	getRawEntityRecord,
} from './records';
export { getRevision, getRevisions } from './revisions';
export { canUser, canUserEditEntityRecord, getAuthors, getCurrentUser } from './users';
export * from './themes';
export * from './content';
