import { useCallback, useState } from 'react';
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import type { LayoutChangeEvent } from 'react-native';

export interface Size {
	width: number;
	height: number;
}

/**
 * Returns an element to render inside a view, and the size of that view, which is undefined until the view
 * has been laid out.
 */
export function useResizeObserver(): [measure: ReactElement, size: Size | undefined] {
	const [size, setSize] = useState<Size>();
	const onLayout = useCallback(({ nativeEvent: { layout } }: LayoutChangeEvent) => {
		const { width, height } = layout;
		setSize((last) => (last?.width === width && last.height === height ? last : { width, height }));
	}, []);
	return [<View key="measure" style={styles.measure} onLayout={onLayout} />, size];
}

const styles = StyleSheet.create({
	measure: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, pointerEvents: 'none' },
});
