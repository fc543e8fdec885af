declare module 'react-native-web' {
	import type { ReactElement } from 'react';
	import type { AppRegistry as PhoneRegistry } from 'react-native';

	export * from 'react-native';
	export const NativeModules: Record<string, unknown>;
	export const AppRegistry: typeof PhoneRegistry & {
		/**
		 * Returns the registered root view as an element with these properties, which can be rendered
		 * anywhere.
		 */
		getApplication(name: string, parameters: { initialProps: object }): { element: ReactElement };
	};
}

declare module 'react-native-web/dist/modules/AccessibilityUtil' {
	const AccessibilityUtil: {
		/** Returns the name of the HTML element that expresses a view's role, such as `button`. */
		propsToAccessibilityComponent: (props?: object) => string | undefined;
	};
	export default AccessibilityUtil;
}

declare module 'react-native-web/dist/vendor/react-native/VirtualizedList/VirtualizedListContext' {
	import type { ReactNode } from 'react';

	/** Makes the lists inside scroll independently of any list around them. */
	export function VirtualizedListContextResetter(props: { children?: ReactNode }): ReactNode;
}
