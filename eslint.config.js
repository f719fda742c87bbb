/*
 * Builds the lint rules of the whole project as a list of entries, each for the files that it
 * names. The selectors above the list describe code that the compiler accepts but the project
 * forbids, and the entries combine them according to the kind of file. The order counts: where two
 * entries set the same rule for a file, the later one wins, and prettier comes last to switch off
 * rules about layout.
 */
import { defineConfig, globalIgnores } from 'eslint/config'
import { builtinRules } from 'eslint/use-at-your-own-risk'
import prettier from 'eslint-config-prettier/flat'
import vue from 'eslint-plugin-vue'
import typescript from 'typescript-eslint'

/**
 * The built-in rules are a map from name to rule, so the recommended names are read from each
 * rule's own metadata.
 */
const recommended = [...builtinRules].filter(([, rule]) => rule.meta.docs.recommended).map(([name]) => name)
/** Scripts run in Node, and hand functions to a browser. */
const globals = [
  ...Object.getOwnPropertyNames(globalThis),
  ...['window', 'document', 'location', 'localStorage', 'innerHeight', 'requestAnimationFrame'],
]

/**
 * Matches `{ a, ...{ b } }`, but not `{ a, ...(c && { b }) }`: there the inner braces aren't a
 * direct child of the spread.
 */
const spreadLiteral = {
  selector: 'ObjectExpression > SpreadElement > ObjectExpression',
  message: 'Write its parts without the braces: the compiler sees unknown fields then.',
}

/**
 * Shared by the ban on the properties and the ban on the import, which both leave out src/store
 * and the unit tests.
 */
const forWhom = "store/acting says for whom, and in which role: `operator()`, `asRole('visitType')`."
/**
 * Only an async arrow function handed directly to openAs matches, as in `openAs(role, async () =>
 * {})`.
 */
const asyncOpen = {
  selector: "CallExpression[callee.name='openAs'] > ArrowFunctionExpression[async=true]",
  message: 'What openAs says holds for the page that its function opens at once. Wait before.',
}
/** The compiler takes it for a record without fields. */
const spreadFunction = {
  selector: 'ObjectExpression > SpreadElement > Identifier[name=/^(operator|ofSeller|as[A-Z].*)$/]',
  message: 'Call it: `...operator()`.',
}

/**
 * Matches a plain `query` as well as one read from an object, such as `route.query`.
 */
const QUERY = ":matches(Identifier[name='query'], MemberExpression[property.name='query'])"
/**
 * What counts as saving: a call whose name begins with post, a call that is handed an object with
 * `changes`, and a property named save, send or remove. Joined by commas, they fit into the
 * `:matches()` below.
 */
const changing = [
  'CallExpression[callee.name=/^post/]',
  "CallExpression:has(> ObjectExpression > Property[key.name='changes'])",
  'Property[key.name=/^(save|send|remove)$/]',
].join()
/** Whoever made the link would say what is saved. */
const sendsQuery = {
  selector: `:matches(${changing}) SpreadElement > ${QUERY}, CallExpression[callee.name=/^post/] > ${QUERY}`,
  message: 'Name the parameters that it sends: `number: query.number`.',
}

/**
 * Entries don't merge the lists of one rule. That is why the last entry for src repeats asyncOpen
 * and spreadLiteral beside its own two selectors; left out there, they would no longer hold for
 * the app's scripts.
 */
export default defineConfig(
  globalIgnores(['dist', 'tests/output']),
  { rules: Object.fromEntries(recommended.map((name) => [name, 'error'])) },
  typescript.configs.recommended,
  vue.configs['flat/recommended'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: typescript.parser } },
    rules: typescript.configs.eslintRecommended.rules,
  },
  {
    files: ['**/*.{js,mjs}'],
    languageOptions: { globals: Object.fromEntries(globals.map((name) => [name, 'readonly'])) },
  },
  {
    files: ['src/**'],
    ignores: ['src/store/**', '**/*.test.ts'],
    rules: {
      'no-restricted-properties': [
        'error',
        ...['userView', 'sellerUserInfo', 'selectAppInfo'].map((property) => ({
          property,
          message: forWhom,
        })),
      ],
      'no-restricted-imports': [
        'error',
        { paths: [{ name: '@/store/modules/operateEntity', message: forWhom }] },
      ],
    },
  },
  {
    files: ['tests/**'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: 'vitest',
              importNames: ['expect'],
              message: 'Take it from the context of the test: others run at the same time.',
            },
          ],
        },
      ],
    },
  },
  {
    files: ['src/**/*.test.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: '@vue/test-utils',
              importNames: ['enableAutoUnmount'],
              message: 'Every test does so by itself.',
            },
          ],
        },
      ],
    },
  },
  {
    rules: {
      // One module declares an interface, others add to it.
      '@typescript-eslint/no-empty-object-type': ['error', { allowInterfaces: 'always' }],
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', varsIgnorePattern: '^_', ignoreRestSiblings: true },
      ],
      'no-restricted-syntax': ['error', asyncOpen, spreadLiteral],
      'vue/no-restricted-syntax': ['error', spreadLiteral, spreadFunction],
      'vue/html-button-has-type': 'error',
      'vue/attributes-order': 'off',
      'vue/multi-word-component-names': 'off',
      // A component may fill in a record that it was handed, as long as it doesn't replace it.
      'vue/no-mutating-props': ['error', { shallowOnly: true }],
      'vue/no-undef-components': ['error', { ignorePatterns: ['^van-'] }],
      'vue/require-default-prop': 'off',
    },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.test.ts'],
    rules: { 'no-restricted-syntax': ['error', asyncOpen, spreadLiteral, spreadFunction, sendsQuery] },
  },
  prettier,
)
