import type { ComponentType, ReactNode } from 'react';
import type { RichTextProps } from '../types';
import { childrenFromHTML, childrenToHTML } from './children';
import { Multiline } from './multiline';

/** Texts may also come in the forms of former days: as a list of nodes, or as several lines. */
export interface PublicRichTextProps<Value> extends Omit<RichTextProps, 'value' | 'onChange'> {
	value?: Value;
	/** Gets the text in the form in which it was given. */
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
