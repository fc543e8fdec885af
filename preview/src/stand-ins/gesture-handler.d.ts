declare module 'react-native-gesture-handler/lib/module/web/tools/NodeManager' {
	/** All gestures that are attached to views, by their tags. */
	const NodeManager: { readonly nodes: Record<number, { readonly active: boolean }> };
	export default NodeManager;
}
