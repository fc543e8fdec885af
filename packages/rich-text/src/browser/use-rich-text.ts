import { useMergeRefs, useRefEffect } from '@veltrane/compose';
import { useRegistry } from '@veltrane/data/react';
import { useLayoutEffect, useReducer, useRef, useState } from 'react';
import type { RefCallback } from 'react';
import { toHTMLString } from '../html/to-html-string';
import { RichTextData } from '../rich-text-data';
import { plainValue } from '../value';
import type { RichTextValue } from '../value';
import { readEditable } from './editable-tree';
import { toDom } from './to-dom';
import { selectedRange } from './use-anchor';
import { useBoundaryStyle } from './use-boundary-style';
import { useDefaultStyle } from './use-default-style';
import { useEventListeners } from './use-event-listeners';

type GetFormats = (value: RichTextValue) => RichTextValue['formats'];

export interface RichTextOptions<Value extends string | RichTextData> {
	value?: Value;
	selectionStart?: number;
	selectionEnd?: number;
	placeholder?: string;
	preserveWhiteSpace?: boolean;
	onSelectionChange(start: number | undefined, end: number | undefined): void;
	/** Called with the new value, which has the same type as `value`: an HTML string or `RichTextData`. */
	onChange(
		value: NoInfer<Value>,
		extras: { __unstableFormats: RichTextValue['formats']; __unstableText: string },
	): void;
	__unstableIsSelected?: boolean;
	__unstableDisableFormats?: boolean;
	/** When one of these changes, `value` is read again. */
	__unstableDependencies?: readonly unknown[];
	__unstableAfterParse?: GetFormats;
	__unstableBeforeSerialize?: GetFormats;
	/** Returns formats that are shown but never saved. */
	__unstableAddInvisibleFormats?: GetFormats;
}

export interface RichText {
	value: RichTextValue;
	/** Returns the value at the time of the call, which may be newer than `value`. */
	getValue(): RichTextValue;
	onChange(value: RichTextValue): void;
	ref: RefCallback<HTMLElement>;
}

function readRecord({
	value = '',
	selectionStart,
	selectionEnd,
	preserveWhiteSpace,
	__unstableDisableFormats: disableFormats,
	__unstableAfterParse: afterParse,
}: Pick<
	RichTextOptions<string | RichTextData>,
	| 'value'
	| 'selectionStart'
	| 'selectionEnd'
	| 'preserveWhiteSpace'
	| '__unstableDisableFormats'
	| '__unstableAfterParse'
>): RichTextValue {
	const data =
		typeof value === 'string' ? RichTextData.fromHTMLString(value, { preserveWhiteSpace }) : value;
	const { text, formats, replacements } = data;
	const read = disableFormats ? plainValue(text) : { text, formats, replacements };
	return {
		...read,
		formats: afterParse ? afterParse(read) : read.formats,
		start: selectionStart,
		end: selectionEnd,
	};
}

/**
 * Makes the element that gets the returned ref an editor of the value. The caller keeps the value and the
 * selection, and is notified of each change of either.
 */
export function useRichText<Value extends string | RichTextData = string>(
	options: RichTextOptions<Value>,
): RichText {
	const {
		value = '' as Value,
		selectionStart,
		selectionEnd,
		placeholder,
		onSelectionChange,
		onChange,
		__unstableIsSelected: isSelected = false,
		__unstableDisableFormats: disableFormats,
		__unstableDependencies: dependencies = [],
		__unstableBeforeSerialize: beforeSerialize,
		__unstableAddInvisibleFormats: prepareFormats,
	} = options;
	const registry = useRegistry();
	const [, forceRender] = useReducer((count: number) => count + 1, 0);
	const [record] = useState(() => ({ current: readRecord(options) }));
	const element = useRef<HTMLElement>(null);
	/** The value last received from the caller or reported to it. Only a different value is read again. */
	const lastValue = useRef(value);
	const isSelectionPending = useRef(isSelected);
	const isMounted = useRef(false);

	if (record.current.start !== selectionStart || record.current.end !== selectionEnd) {
		isSelectionPending.current = isSelected;
		const { activeFormats: _, ...known } = record.current;
		record.current = { ...known, start: selectionStart, end: selectionEnd };
	}

	const applyRecord = (shown: RichTextValue, { domOnly }: { domOnly?: boolean } = {}) => {
		if (element.current) {
			toDom({ element: element.current, value: shown, placeholder, prepareFormats, domOnly });
		}
	};

	const readAgain = () => {
		lastValue.current = value;
		record.current = readRecord(options);
		applyRecord(record.current);
	};

	const serialize = (changed: RichTextValue) => {
		if (disableFormats) {
			return changed.text;
		}
		const saved = beforeSerialize ? { ...changed, formats: beforeSerialize(changed) } : changed;
		return typeof value === 'string' ? toHTMLString({ value: saved }) : new RichTextData(saved);
	};

	const handleChange = (changed: RichTextValue) => {
		record.current = changed;
		applyRecord(changed);
		const { start, end, formats, text } = changed;
		const serialized = serialize(changed) as Value;
		lastValue.current = serialized;
		registry.batch(() => {
			onSelectionChange(start, end);
			onChange(serialized, { __unstableFormats: formats, __unstableText: text });
		});
		forceRender();
	};

	useLayoutEffect(() => {
		if (isMounted.current && value !== lastValue.current) {
			readAgain();
			forceRender();
		}
	});

	useLayoutEffect(() => {
		if (!isSelectionPending.current || !element.current) {
			return;
		}
		if (element.current.ownerDocument.activeElement !== element.current) {
			element.current.focus();
		}
		applyRecord(record.current);
		isSelectionPending.current = false;
	});

	const ref = useMergeRefs<HTMLElement>([
		element,
		useDefaultStyle(),
		useBoundaryStyle(record),
		useEventListeners({
			record,
			handleChange,
			applyRecord,
			createRecord: () => readEditable(element.current!, selectedRange(element.current!)),
			isSelected,
			onSelectionChange,
			forceRender,
		}),
		useRefEffect<HTMLElement>(() => {
			readAgain();
			isMounted.current = true;
		}, [placeholder, ...dependencies]),
	]);

	return {
		value: record.current,
		getValue: () => record.current,
		onChange: handleChange,
		ref,
	};
}
