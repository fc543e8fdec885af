declare module 'react-native-web' {
	import type { ReactElement } from 'react';
	import type { AppRegistry as PhoneRegistry } from 'react-native';

	export * from 'react-native';
	export const NativeModules: Record<string, unknown>;
	export const AppRegistry: typeof PhoneRegistry & {
		/** The registered root view with its properties, to be drawn anywhere. */
		getApplication(name: string, parameters: { initialProps: object }): { element: ReactElement };
	};
}

declare module 'react-native-web/dist/modules/AccessibilityUtil' {
	const AccessibilityUtil: {
		/** The element that says by itself what a view is for. */
		propsToAccessibilityComponent: (props?: object) => string | undefined;
	};
	export default AccessibilityUtil;
}

declare module 'react-native-web/dist/vendor/react-native/VirtualizedList/VirtualizedListContext' {
	import type { ReactNode } from 'react';

	/** Lists inside scroll by themselves, whatever list is around. */
	export function VirtualizedListContextResetter(props: { children?: ReactNode }): ReactNode;
}
