declare module 'react-native-gesture-handler/lib/module/web/tools/NodeManager' {
	/** The gestures that are attached to views, by their numeric tags. */
	const NodeManager: { readonly nodes: Record<number, { readonly active: boolean }> };
	export default NodeManager;
}
