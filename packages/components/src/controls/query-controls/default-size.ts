export interface SizeProps {
	__next36pxDefaultSize?: boolean;
	__next40pxDefaultSize?: boolean;
}

/** Replaces the former name of the property that enlarges a browser's controls with its current name. */
export function useDeprecated36pxDefaultSizeProp<Props extends SizeProps>({
	__next36pxDefaultSize,
	...props
}: Props) {
	return {
		...props,
		__next40pxDefaultSize: props.__next40pxDefaultSize ?? __next36pxDefaultSize,
	};
}
