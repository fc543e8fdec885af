export interface SizeProps {
	__next36pxDefaultSize?: boolean;
	__next40pxDefaultSize?: boolean;
}

/** The properties with the larger size of a browser's controls under its present name only. */
export function useDeprecated36pxDefaultSizeProp<Props extends SizeProps>({
	__next36pxDefaultSize,
	...props
}: Props) {
	return {
		...props,
		__next40pxDefaultSize: props.__next40pxDefaultSize ?? __next36pxDefaultSize,
	};
}
