/** The operations on lists and columns that a user has, for tests that run without views. */
export { withColumnCount } from '../columns/widths';
export {
	indentListItem,
	leaveLevel,
	mergeListItem,
	outdentListItem,
} from '../list-item/operations';
export { replaceItem, splitItem } from '../list-item/replace-item';
