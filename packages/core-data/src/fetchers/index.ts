export { fetchBlockPatterns } from './block-patterns';
export { fetchEmbed as __experimentalFetchUrlData } from './embed';
export {
	type LinkSearchOptions,
	type LinkSuggestion,
	__experimentalFetchLinkSuggestions,
} from './link-suggestions';
