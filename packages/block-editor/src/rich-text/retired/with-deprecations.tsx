import type { ComponentType, ReactNode } from 'react';
import type { RichTextProps } from '../types';
import { childrenFromHTML, childrenToHTML } from './children';
import { Multiline } from './multiline';

/**
 * The props of `RichText` for plug-ins. They may still use two deprecated kinds of text: a list of nodes, and
 * several lines that are elements.
 */
export interface PublicRichTextProps<Value> extends Omit<RichTextProps, 'value' | 'onChange'> {
	value?: Value;
	/** Called with the changed text, in the same form as `value`. */
	onChange: (value: Value extends readonly unknown[] ? Value : string) => void;
	multiline?: boolean | string;
}

export function withDeprecations(View: ComponentType<RichTextProps>) {
	return function RichText<Value = RichTextProps['value']>({
		multiline,
		...props
	}: PublicRichTextProps<Value>): ReactNode {
		const change = props.onChange as (value: unknown) => void;
		const isList = Array.isArray(props.value);
		const value = isList
			? childrenToHTML(props.value as unknown as readonly unknown[])
			: (props.value as RichTextProps['value']);
		const onChange = (html: string) => change(isList ? childrenFromHTML(html) : html);
		return multiline ? (
			<Multiline
				{...props}
				value={value === undefined ? undefined : String(value)}
				onChange={onChange}
				multiline={multiline}
			/>
		) : (
			<View {...props} value={value} onChange={onChange} />
		);
	};
}
