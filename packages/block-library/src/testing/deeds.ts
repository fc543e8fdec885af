/** What a writer does to the lines of a list and to columns, for sessions without a screen. */
export { withColumnCount } from '../columns/widths';
export {
	indentListItem,
	leaveLevel,
	mergeListItem,
	outdentListItem,
} from '../list-item/operations';
export { replaceItem, splitItem } from '../list-item/replace-item';
