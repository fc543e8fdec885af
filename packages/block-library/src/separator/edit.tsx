import {
	type BlockEditProps,
	__experimentalUseColorProps as useColorProps,
	useBlockProps,
} from '@veltrane/block-editor';
import { HorizontalRule } from '@veltrane/components';
import type { ReactNode } from 'react';
import { useOpacityUpgrade } from './use-opacity-upgrade';
import type { SeparatorAttributes } from './index';

export function SeparatorEdit({
	attributes,
	setAttributes,
}: BlockEditProps<SeparatorAttributes>): ReactNode {
	useOpacityUpgrade(attributes, setAttributes);
	const color = useColorProps(attributes).style.backgroundColor as string | undefined;
	return <HorizontalRule {...useBlockProps()} lineStyle={color && { backgroundColor: color }} />;
}
