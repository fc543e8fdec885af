export { compileCSS } from './compile-css';
export { type CSSRule, getCSSRules, type RuleOptions, type StyleObject } from './css-rules';
export { isOneValue, toDeclarations } from './declarations';
export { getCSSVarFromStyleValue } from './variable';
