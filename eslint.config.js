// Each folder of src may only import from the folders that `mayUse` lists for it, except for types. Only main.ts uses
// `page`.
import tseslint from 'typescript-eslint';
import { methodsThatChangeSave } from './scripts/methods-that-change-save.mjs';

/**
 * Turns a table of allowed imports and a set of syntax selectors into ESLint entries. Each folder
 * of src gets an entry with a regex for the imports it must not use, and the screens get selectors
 * that report writes to the save. The export joins both with general TypeScript rules. If several
 * entries set the same rule for a file, the last one replaces the earlier options instead of
 * adding to them, so the order of entries matters.
 */
const layers = ['engine', 'configs', 'libs', 'ui', 'center', 'ad', 'hotupdate', 'views', 'scenes', 'page'];
const mayUse = {
  engine: [],
  configs: [],
  libs: ['engine', 'configs'],
  ui: ['engine', 'configs', 'libs'],
  center: ['engine', 'configs', 'libs', 'ui'],
  ad: ['engine', 'configs', 'libs', 'ui', 'center'],
  hotupdate: ['engine', 'configs', 'libs', 'ui', 'center', 'ad'],
  views: layers.filter((r) => r !== 'scenes' && r !== 'page'),
  scenes: layers.filter((r) => r !== 'page'),
  page: ['engine'],
};

const boundaries = Object.entries(mayUse).map(([layer, allowed]) => {
  // A folder may always import from itself, so it doesn't matter that the list for `views`
  // contains `views`. For `ui`, this leaves center, ad, hotupdate, views, scenes and page:
  // `../center/GD` is reported, while packages and `./` paths never match the regex.
  const forbidden = layers.filter((r) => r !== layer && !allowed.includes(r));
  return {
    files: [`src/${layer}/**/*.ts`],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          patterns: [
            ...(forbidden.length
              ? [
                  {
                    regex: `^(\\.\\./)+(${forbidden.join('|')})(/|$)`,
                    allowTypeImports: true,
                    message: `src/${layer} may only use: ${allowed.join(', ') || 'no other folder of src'}.`,
                  },
                ]
              : []),
            {
              regex: '^(\\.\\./)+(content|art|services|tests|scripts|headless)(/|$)',
              allowTypeImports: true,
              message: 'The game must load built assets, not their sources.',
            },
          ],
        },
      ],
    },
  };
});

/**
 * Unlike the entries for src, this one doesn't set `allowTypeImports`, so importing just a type
 * from tests/ is reported too.
 */
const programs = {
  files: ['{scripts,headless}/**/*.ts'],
  rules: {
    '@typescript-eslint/no-restricted-imports': [
      'error',
      {
        patterns: [
          {
            regex: '^(\\.\\./)+tests(/|$)',
            message: 'Only tests may import from tests/. To run the game without a browser, use headless/.',
          },
        ],
      },
    ],
  },
};

const USE_ACTION = "Screens mustn't change the save. Call an action from src/center/actions instead.";
const RECORD = ':matches(MemberExpression[property.name="netData"], Identifier[name="netData"])';

/** Matches a method call on the hub, however the screen refers to it. */
const HUB = ':matches([callee.object.name="gd"], [callee.object.property.name=/^(gd|instance)$/])';

/**
 * The first two selectors search the whole member expression that is written to, so both
 * `gd.netData.x = 1` and `gd.netData.x++` are reported. The third collects its method names from
 * src/center when the configuration loads.
 */
const saveChanges = [
  `AssignmentExpression > MemberExpression.left ${RECORD}`,
  `UpdateExpression > MemberExpression ${RECORD}`,
  `CallExpression[callee.property.name=/^(${methodsThatChangeSave('src/center').join('|')})$/]${HUB}`,
  // Methods of other objects that also change the save.
  'CallExpression[callee.property.name=/^(creditRewards|getCommonReward|healHero|healHeroes|autoTreatMent)$/]',
].map((selector) => ({ selector, message: USE_ACTION }));

/**
 * Matches any written access modifier. A `show` without one has no `accessibility` to test and
 * passes.
 */
const restrictedShow = {
  selector: ':matches(MethodDefinition, PropertyDefinition)[accessibility=/./][key.name="show"]',
  message: '`show` must be public, because `gd.open` infers the types of its arguments from it.',
};

/**
 * The second entry repeats `saveChanges` because its options replace those of the first. The entry
 * that turns the rule off must stay last, or the others would win.
 */
const screens = [
  { files: ['src/views/**/*.ts'], rules: { 'no-restricted-syntax': ['error', ...saveChanges] } },
  {
    files: ['src/views/**/{ui,layer}_*.ts'],
    rules: { 'no-restricted-syntax': ['error', ...saveChanges, restrictedShow] },
  },
  {
    files: [
      // These files may change the save, because units constantly spend, find and lose items during a fight, and the
      // recruitment office stores its health after a hit.
      'src/views/{units/**,world/pre_campBuild/pre_campBuild_1.ts}',
      // These files read and write the save itself.
      'src/views/{start/layer_loading,host/layer_storage}.ts',
    ],
    rules: { 'no-restricted-syntax': 'off' },
  },
];

/**
 * An entry with nothing but `ignores` excludes these folders from linting altogether. With another
 * key beside it, it would limit just that entry.
 */
export default tseslint.config(
  { ignores: ['node_modules', 'dist', 'generated', 'coverage', 'shots', 'data'] },
  ...tseslint.configs.recommended,
  {
    rules: {
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'prefer-const': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      '@typescript-eslint/no-empty-object-type': ['error', { allowInterfaces: 'with-single-extends' }],
      '@typescript-eslint/no-unsafe-declaration-merging': 'off',
    },
  },
  ...boundaries,
  programs,
  ...screens,
);
