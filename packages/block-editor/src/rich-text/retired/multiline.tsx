import { useDispatch } from '@veltrane/data/react';
import { deprecated } from '@veltrane/deprecated';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useBlockEditContext } from '../../edit-context';
import { store } from '../../store';
import { RichTextWrapper } from '../rich-text-wrapper';
import type { RichTextProps } from '../types';
import { getMultilineTag, joinLines, splitLines } from './multiline-value';

export interface MultilineProps extends Omit<RichTextProps, 'value' | 'ref'> {
	value?: string;
	multiline: boolean | string;
}

/** A text whose lines are elements, each edited as a text of its own. */
export function Multiline({
	value = '',
	onChange,
	multiline,
	identifier = '',
	...props
}: MultilineProps): ReactNode {
	deprecated('vt.blockEditor.RichText multiline prop', {
		since: '6.1',
		version: '6.3',
		alternative: 'nested blocks (InnerBlocks)',
	});
	const { clientId = '' } = useBlockEditContext();
	const { selectionChange } = useDispatch(store);
	const tag = getMultilineTag(multiline) ?? 'p';
	const lines = splitLines(value, tag);
	const replaceLines = (from: number, count: number, line: string) => {
		const next = lines.slice();
		next.splice(from, count, line);
		onChange(joinLines(next, tag));
	};

	const merge = (index: number, forward: boolean) => {
		const [first, other] = forward ? [index, index + 1] : [index - 1, index - 1];
		if (!lines[other]) {
			return;
		}
		const merged = `${lines[first]}${lines[first + 1]}`;
		replaceLines(first, 2, merged);
		const offset = merged.length - 1;
		selectionChange(clientId, `${identifier}-${first}`, offset, offset);
	};
	return (
		<View>
			{lines.map((line, index) => (
				<RichTextWrapper
					key={index}
					identifier={`${identifier}-${index}`}
					value={line}
					onChange={(html) => replaceLines(index, 1, html)}
					onMerge={(forward) => merge(index, forward)}
					{...props}
					tagName={tag}
					isSelected={undefined}
				/>
			))}
		</View>
	);
}
